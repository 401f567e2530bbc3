/** Hands a number to the phone, which asks before it calls. */
export function callPhone(number: string | number | undefined) {
  const digits = String(number ?? '').replace(/[^\d+*#,;-]/g, '')
  if (digits) location.href = `tel:${digits.replaceAll('#', '%23')}`
}
