/** All endpoints of the server, also those that no page asks, without the server's address. */
export * as API from './all'
