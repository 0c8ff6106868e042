/*
 * Compares the address last written to a tag with the point's current permalink and words the
 * result for the screen. A missing mark means never written, an equal address means current, and
 * any other address means stale.
 */
import type { NfcTagMark } from '../nfc-tags/types';

export type NfcTagState = 'NEVER' | 'STALE' | 'CURRENT';

export type NfcTagStatus = {
  state: NfcTagState;
  label: string;
  detail: string;
  /** The tag holds an old address for ever. */
  dead: boolean;
};

type Mark = Pick<NfcTagMark, 'url' | 'locked' | 'hasPassword'>;

/** What this phone knows of a point's tag. */
export function nfcTagStatus(mark: Mark | undefined, permalink: string): NfcTagStatus {
  if (!mark) {
    return {
      state: 'NEVER',
      label: 'Sin grabar',
      detail: 'Todavía no se grabó ningún tag NFC para este punto.',
      dead: false,
    };
  }
  // The comparison is exact: even an added slash at the end makes a tag stale.
  if (mark.url === permalink) return { state: 'CURRENT', dead: false, ...protection(mark) };
  const host = mark.url.replace(/^https?:\/\//, '').split('/')[0];
  return {
    state: 'STALE',
    label: 'Tag desactualizado',
    detail: mark.locked
      ? `El tag grabado apunta a ${host} y está bloqueado: no se puede reescribir. Despegalo y grabá uno nuevo.`
      : `El tag grabado apunta a ${host}. Volvé a grabarlo con la dirección de ahora.`,
    dead: mark.locked,
  };
}

function protection({ locked, hasPassword }: Mark) {
  // Checked before the password, since a locked tag can't be changed even by those who have it.
  if (locked) {
    return {
      label: 'Grabado y bloqueado',
      detail: 'El tag está grabado y bloqueado: nadie puede reapuntarlo.',
    };
  }
  if (hasPassword) {
    return {
      label: 'Grabado y protegido',
      detail: 'El tag está grabado con la contraseña de tu sucursal: nadie más puede cambiarlo.',
    };
  }
  return {
    label: 'Grabado',
    detail:
      'El tag está grabado, pero quedó reescribible: cualquiera con un teléfono puede cambiarlo.',
  };
}
