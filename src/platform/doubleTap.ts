const shield = document.createElement('div')
shield.className = 'tap-shield'
// A field that has opened with its keyboard keeps it.
shield.onmousedown = (event) => event.preventDefault()

/**
 * What opens calls this: for a moment nothing on the screen takes a tap, or the second one of a double tap would choose
 * something in it, or close it. Keys and screen readers need not wait.
 */
export function ignoreDoubleTap(): void {
  // Each time it is placed its style sheet counts anew.
  document.body.append(shield)
}
