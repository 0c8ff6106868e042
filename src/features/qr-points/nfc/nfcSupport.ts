import { nfc } from '@/platform/nfc';
import type { NfcAdapter } from '@/platform/nfc/types';

export type NfcSupport = { ok: true; adapter: NfcAdapter } | { ok: false; reason: string };

const UNAVAILABLE: NfcSupport = {
  ok: false,
  reason:
    'Todavía no se pueden grabar tags NFC desde esta versión de la app. Avisale a Kova para que la habilite; mientras tanto el cartel impreso lleva exactamente la misma dirección.',
};

/** To be read before somebody buys tags. */
export const NFC_PLATFORM_NOTES = [
  'iPhone: hace falta iOS 13 o superior (iPhone 7 en adelante). El sistema muestra su propia hoja al acercar el tag.',
  'Android: el NFC tiene que estar encendido en los ajustes del teléfono.',
  'Comprá tags NTAG213 o superiores. Los NTAG213 (144 bytes) alcanzan de sobra para la dirección de un punto.',
] as const;

let support: NfcSupport | null = null;

/** Looks once per start of the app: there is one reader, and its sessions follow one another. */
export function getNfcSupport(): NfcSupport {
  support ??= probe();
  return support;
}

function probe(): NfcSupport {
  const adapter = nfc.openAdapter();
  return adapter ? { ok: true, adapter } : UNAVAILABLE;
}
