import {
  computed,
  inject,
  onUnmounted,
  provide,
  shallowReactive,
  type ComputedRef,
  type InjectionKey,
} from 'vue'

const FORM: InjectionKey<Set<ComputedRef<boolean>>> = Symbol('form')

/** Whether the fields within this component have what their rules require. Until then its main button is grey. */
export function useFilled(): ComputedRef<boolean> {
  const fields = shallowReactive(new Set<ComputedRef<boolean>>())
  provide(FORM, fields)
  return computed(() => [...fields].every((isFilled) => isFilled.value))
}

/** Lets the component around a field know whether it has what it requires. */
export function tellFilled(isFilled: () => boolean): void {
  const fields = inject(FORM, undefined)
  const field = computed(isFilled)
  fields?.add(field)
  onUnmounted(() => fields?.delete(field))
}
