/** The app's way to the API server, and to live devices on the local network. */
export * as SERVICE from './all'
