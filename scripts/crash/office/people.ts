/** Those who sign in on the device, one after the other, until nothing waits there any more. */
export const SELLER = 'caja@boldo.test';
export const MANAGER = 'encargada@boldo.test';
export const OWNER = 'duena@boldo.test';
