import ts from 'typescript'
import fields from '../core/backend/fields.json'

// What a back end must answer stands in the types of `core/backend/api/`: whatever is optional there may be missing.

const { config } = ts.readConfigFile('tsconfig.json', ts.sys.readFile)
const { options } = ts.parseJsonConfigFileContent({ ...config, include: [] }, ts.sys, '.')
const program = ts.createProgram(ts.sys.readDirectory('core/backend/api'), { ...options, types: [] })
const checker = program.getTypeChecker()

/** What each route answers, by its text; a "*" in it stands for any group. */
const answers = new Map<string, ts.Type>()
const read = (node: ts.Node): void => {
  const text = ts.isCallExpression(node) && node.arguments[0]
  const [, answer] = (text && checker.getTypeAtLocation(node).aliasTypeArguments) || []
  if (text && answer) answers.set(text.getText().slice(1, -1).replace(/\$\{.*?\}/g, '*'), answer)
  ts.forEachChild(node, read)
}
for (const file of program.getSourceFiles()) if (file.fileName.includes('core/backend/api/')) read(file)

const isOptional = (field: ts.Symbol) => Boolean(field.flags & ts.SymbolFlags.Optional)

function onlyRequired(value: unknown, type: ts.Type, also: string[]): unknown {
  if (!value || typeof value !== 'object' || type.flags & (ts.TypeFlags.Any | ts.TypeFlags.Unknown)) return value
  const kinds = (type.isUnion() ? type.types : [type]).filter(({ flags }) => flags & (ts.TypeFlags.Object | ts.TypeFlags.Intersection))
  if (Array.isArray(value)) {
    const row = kinds.map((kind) => checker.getIndexTypeOfType(kind, ts.IndexKind.Number)).find(Boolean)
    return row ? value.map((one) => onlyRequired(one, row, also)) : value
  }
  const typeOf = (name: string) => {
    for (const kind of kinds) {
      const field = checker.getPropertyOfType(kind, name)
      if (field && (!isOptional(field) || also.includes(name))) return checker.getTypeOfSymbol(field)
      const others = field ? undefined : checker.getIndexTypeOfType(kind, ts.IndexKind.String)
      if (others) return others
    }
    return undefined
  }
  return Object.fromEntries(Object.entries(value).flatMap(([name, inner], at) => {
    const field = typeOf(name)
    if (field) return [[name, onlyRequired(inner, field, also)]]
    return at % 2 && !fields.nulls.includes(name) ? [[name, null]] : []
  }))
}

/**
 * What a back end has to answer at the least: a reply's data without all that its type calls optional; half of that is
 * written as null. `also` stays where it is there: some records tell a thing in one of several fields.
 */
export function promised(route: string, data: unknown, also: string[] = []): unknown {
  const type = answers.get(route) ?? answers.get(route.replace(/^[^/]+/, '*'))
  return type ? onlyRequired(data, type, also) : data
}
