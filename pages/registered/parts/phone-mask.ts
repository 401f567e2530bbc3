/** Shows a mobile number without its middle; anything that is not one is shown as it stands. */
export const maskedPhone = (mobile: string | undefined) =>
  mobile ? String(mobile).replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2') : ''
