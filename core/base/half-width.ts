/** Chinese keyboards and chats write letters, digits and signs also in the width of a Chinese character: "１２．５", "ＴＥＡ". */
export const halfWidth = (text: string) => text.replace(/[！-～]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
