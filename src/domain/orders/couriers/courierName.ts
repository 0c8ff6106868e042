/*
 * Falls back to the email, then to a general word, where a name is empty.
 */
import type { Courier } from './types';

export const courierName = ({ name, email }: Courier) => name || email || 'Repartidor';
