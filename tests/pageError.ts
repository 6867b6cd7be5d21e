import { topPage } from './component'

/** What a test reads when its page lacks something: what the page shows in place of its markup. */
export function pageError(message: string | null, container: Element): Error {
  // A test that waits reports its last error through here once more.
  const reason = message?.split(/\n\n(The page shows|Here are the)/)[0]
  const error = new Error(
    `${reason}\n\nThe page shows: ${shownIn(container instanceof HTMLElement ? container : topPage())}`,
  )
  // By this name the library finds the line of the test that waited.
  error.name = 'TestingLibraryElementError'
  Error.captureStackTrace(error, pageError)
  return error
}

/** Piece by piece, in brackets what only names a field, a button or a picture. */
function shownIn(page: Element): string {
  return [...page.querySelectorAll('*')]
    .filter((element) => !element.closest('[style*="display: none"]'))
    .flatMap((element) => [
      ...['aria-label', 'placeholder', 'alt']
        .map((name) => element.getAttribute(name))
        .map((name) => name && `[${name}]`),
      ...[...element.childNodes].map((node) => node instanceof Text && node.data.trim()),
    ])
    .filter(Boolean)
    .join(' | ')
}
