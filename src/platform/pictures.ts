import { onNetwork } from './network'

/** A picture that does not come leaves its room empty, without the browser's sign for it, until the network is back. */
export function watchPictures(): void {
  document.addEventListener('error', ({ target }) => mark(target, true), true)
  document.addEventListener('load', ({ target }) => mark(target, false), true)
  onNetwork(({ isConnected }) => {
    if (!isConnected) return
    for (const picture of document.querySelectorAll<HTMLImageElement>('img[data-missing]')) picture.src += ''
  })
}

function mark(target: EventTarget | null, isMissing: boolean): void {
  if (target instanceof HTMLImageElement) target.toggleAttribute('data-missing', isMissing)
}
