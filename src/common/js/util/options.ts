import { LANMSG } from '@/app/store'
import { PublishType } from '@/types/publication'

/** Each list is made anew, in the language of the moment. */
export const getVideoStatusOptions = () => [
  { value: 1, text: LANMSG.videoStatusValue1 },
  { value: 2, text: LANMSG.videoStatusValue2 },
  { value: 3, text: LANMSG.videoStatusValue3 },
  { value: 4, text: LANMSG.videoStatusValue4 },
]

export const getWarehousingTypeOptions = () => [
  { value: 0, text: LANMSG.warehousingTypeValue0 },
  { value: 1, text: LANMSG.warehousingTypeValue1 },
  { value: 2, text: LANMSG.warehousingTypeValue2 },
  { value: 3, text: LANMSG.warehousingTypeValue3 },
]

export const getTaskTypeOptions = () => [
  { value: 1, text: LANMSG.taskTypeValue1 },
  { value: 2, text: LANMSG.taskTypeValue2 },
]

export const getPublishTypeOptions = () => [
  { value: PublishType.selling, text: LANMSG.publishTypeValue1 },
  { value: PublishType.traffic, text: LANMSG.publishTypeValue2 },
]

export const getPublishStatusOptions = () => [
  { value: 1, text: LANMSG.publishStatusValue1 },
  { value: 2, text: LANMSG.publishStatusValue2 },
  { value: 3, text: LANMSG.publishStatusValue3 },
  { value: 4, text: LANMSG.publishStatusValue4 },
  { value: 5, text: LANMSG.publishStatusValue5 },
]

/** The server names these kinds by texts. */
export const getAccountMasterOptions = () => [
  { value: '0', text: LANMSG.comAccountMaster0 },
  { value: '1', text: LANMSG.comAccountMaster1 },
]

export const getSwitchOptions = () => [
  { value: 1, text: LANMSG.comOpen },
  { value: 2, text: LANMSG.comClose },
]

/** The label of a value; values compare with their kind, so 1 is not "1". */
export function GetComtem<Option extends object>(
  value: unknown,
  options: readonly Option[] | '' | null | undefined,
  valueKey = 'value' as keyof Option,
  textKey = 'text' as keyof Option,
): string {
  const option = options ? options.find((candidate) => candidate[valueKey] === value) : undefined
  return String(option?.[textKey] ?? '')
}

/** As `GetComtem`, but nothing at all for a value that is not set. */
export function checkValueToLabel<Option extends object>(
  value: unknown,
  options: readonly Option[] | '' | null | undefined,
  valueKey?: keyof Option,
  textKey?: keyof Option,
): string | undefined {
  return value || value === 0 ? GetComtem(value, options, valueKey, textKey) : undefined
}
