import { method } from './calls'
import { GETREQUESTDEVICE, POSTREQUESTDEVICE } from './devices'
import { CHOOSEIMAGEREQUEST, CHOOSEMEDIASUCCESS, CHOOSEVIDEOREQUEST } from './files'

/** The app's way to the API server (first group), and to live devices on the local network (last group). */
export const SERVICE = {
  GETREQUEST: method({ method: 'GET' }),
  POSTREQUEST: method({ method: 'POST' }),
  PUTREQUEST: method({ method: 'PUT' }),
  DELETEREQUEST: method({ method: 'DELETE' }),
  GETBLOBREQUEST: method({ method: 'GET', as: 'text' }),
  /** For calls that the server answers only when a long task has ended. */
  POSTTIMEREQUEST: method({ method: 'POST', timeout: 12_000_000 }),

  CHOOSEIMAGEREQUEST,
  CHOOSEVIDEOREQUEST,
  CHOOSEMEDIASUCCESS,

  GETREQUESTDEVICE,
  POSTREQUESTDEVICE,
}
