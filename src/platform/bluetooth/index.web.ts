/*
 * Rejects every request for a client, since browsers get no printers here.
 */
import type { BluetoothService } from './types';

export const bluetooth = {
  createClient: () => Promise.reject(new Error('navegador sin acceso a impresoras')),
} satisfies BluetoothService;
