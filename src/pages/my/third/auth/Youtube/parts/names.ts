import { HANDED_NAMES } from '@/config/storage'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'

// The pages for an account's names hand them back to the page of the authorization.

export type NameField = (typeof HANDED_NAMES)[number]

export const handBack = (field: NameField, name: string) => setStorageValue(field, name)

export const handedNames = (): Partial<Record<NameField, string>> =>
  Object.fromEntries(
    HANDED_NAMES.map((field) => [field, getStorageValue(field)]).filter(([, name]) => name !== ''),
  ) as Partial<Record<NameField, string>>

export const dropNames = () => HANDED_NAMES.forEach(removeStorageValue)
