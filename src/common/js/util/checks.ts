/** 8 to 16 letters and digits, at least one of each. */
export function checkPassword(password: string): boolean {
  return /^(?=.*[A-Za-z])(?=.*\d)[A-Za-z\d]{8,16}$/.test(password)
}

const PHONE_LENGTHS = new Map([['+86', 11]])

/** Only the length of numbers from known zones is checked. */
export function checkPhone(phone: string | number, zone: string): boolean {
  const length = PHONE_LENGTHS.get(zone)
  return length === undefined || String(phone).length === length
}

/** The verification code proves the rest. */
export function checkEmail(address: string): boolean {
  return address.includes('@')
}
