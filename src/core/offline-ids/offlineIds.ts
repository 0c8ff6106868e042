import { v5 } from 'uuid';
import { getPlatformCapabilities } from '../device/platformCapabilities';

/** Part of the id format: with another one, a repeated write would look new to the server. */
const NAMESPACE = '9b3f1c2e-7a4d-4e6b-8c1a-2f5d6e8a0b13';

/**
 * The id of one step of a write that may be sent twice: the same for the same base and suffix, so that
 * nothing has to be stored to send it again. It serves every kind of step, not only payments.
 */
export const derivePaymentOfflineId = (baseId: string, suffix: string) =>
  v5(`${baseId}:pay:${suffix}`, NAMESPACE);

/** A new version-4 UUID. */
export const randomId = () => getPlatformCapabilities()?.randomId() ?? pseudoRandomId();

const pseudoRandomId = () =>
  'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const digit = Math.floor(Math.random() * 16);
    return (place === 'x' ? digit : (digit & 0x3) | 0x8).toString(16);
  });
