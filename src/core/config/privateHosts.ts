const LOOPBACK_HOSTS = ['localhost', '127.0.0.1', '::1'];
const PRIVATE_ADDRESS =
  /^(10\.\d{1,3}|192\.168|169\.254|172\.(1[6-9]|2\d|3[01]))\.\d{1,3}\.\d{1,3}$/;

/** An IPv6 address stands in brackets in a URL. */
const bareHost = (host: string) =>
  host
    .trim()
    .toLowerCase()
    .replace(/^\[|\]$/g, '');

export const isLoopbackHost = (host: string) => LOOPBACK_HOSTS.includes(bareHost(host));

/** Whether a host is this machine or one on its own network. */
export const isPrivateHost = (host: string) =>
  isLoopbackHost(host) || PRIVATE_ADDRESS.test(bareHost(host));

export function parseUrl(text: string | null | undefined): URL | null {
  try {
    return text ? new URL(text.trim()) : null;
  } catch {
    return null;
  }
}
