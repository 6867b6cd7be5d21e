let screen: HTMLIFrameElement | undefined

/** What a server names must not run as a script here, nor travel in the open; a development server is this computer. */
const SECURE = /^(https:\/\/|http:\/\/([\w-]+\.)*localhost[:/])/i

/**
 * The rented phone whose screen a drill shows. The phone's page takes what is pasted as a message {`paste`: text};
 * a vendor's own script would do its work behind these functions.
 */
export const cloudPhone = {
  canShow: (link: string) => SECURE.test(link),
  show(link: string, container: HTMLElement): void {
    cloudPhone.disconnect()
    screen = document.createElement('iframe')
    screen.src = link
    // Else its scripts could put any page in the app's place.
    screen.sandbox.add('allow-scripts', 'allow-same-origin', 'allow-forms')
    screen.allow = 'autoplay'
    screen.style.cssText = 'display: block; width: 100%; height: 100%; border: 0'
    container.append(screen)
  },
  /** Puts a text into the field that has the cursor on the phone. */
  paste(text: string): void {
    if (screen) screen.contentWindow?.postMessage({ paste: text }, new URL(screen.src).origin)
  },
  disconnect(): void {
    screen?.remove()
    screen = undefined
  },
}
