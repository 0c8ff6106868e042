/** Their values are ids, or come from a short list: nothing that somebody typed, scanned or was sent. */
const HARMLESS_PARAMETERS = new Set([
  ...['action', 'branchId', 'deleted', 'folder', 'full', 'isActive', 'limit', 'locationId', 'page'],
  ...['pageSize', 'platform', 'posOrderId', 'posSessionId', 'printerId', 'productId', 'status'],
  ...['tab', 'type', 'variantId'],
]);

/** Words, ids, short numbers and versions. No phone number, RUT or e-mail address looks like that. */
const HARMLESS_SEGMENT =
  /^([a-z]+(-[a-z]+)*|\([a-z]+\)|[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}|\d{1,4}(\.\d{1,2}){0,3})?$/i;

/** The segments after which a path names a token or a gift card's code, which may look like a word. */
const SECRET_SEGMENTS =
  /(\/|^)(by-token|public\/purchase-orders|gift-cards|invitations(?=\/[^/?#]+\/accept))\/[^/?#]+/g;

const ADDRESS = /^(\w+:\/\/[^/?#]*)?([^?#]*)\??([^#]*)/;

/** The app's own code, with the place in it where something failed. */
const CODE = /^[^?#]*\.(js|bundle)(:\d+)*\W*$/;

export const REDACTED = '[redacted]';

/** Leaves of the addresses in a text what tells where the app was, and nothing about people. */
export const scrubUrl = (text: string) => text.replace(/\S*[/?]\S*/g, scrubAddress);

function scrubAddress(address: string): string {
  if (CODE.test(address)) return address;
  const [, origin = '', path = '', query = ''] = ADDRESS.exec(address) ?? [];
  const segments = path
    .replace(SECRET_SEGMENTS, `$1$2/${REDACTED}`)
    .split('/')
    .map((segment) => (HARMLESS_SEGMENT.test(segment) ? segment : REDACTED));
  const parameters = query.split('&').map((parameter) => {
    const [name = ''] = parameter.split('=', 1);
    return HARMLESS_PARAMETERS.has(name) ? parameter : `${name}=${REDACTED}`;
  });
  return `${origin}${segments.join('/')}${query && `?${parameters.join('&')}`}`;
}
