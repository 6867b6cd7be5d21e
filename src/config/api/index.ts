/**
 * All endpoints of the server, also those that no page asks, without the server's address. A page loads those that its script
 * names; in a template a name would bring them all.
 */
export * as API from './all'
