/*
 * Turns a write session into the Spanish texts of the run, without keeping anything itself. The
 * phase picks headline and hint, an error is worded by its code, and the end is summed up from the
 * lists of written and failed targets. The progress line is worked out apart, as it depends on the
 * place in the run.
 */
import { currentNfcTarget, type NfcWriteFailure, type NfcWriteSession } from './nfcWriteSession';

export type NfcWriteCopy = { headline: string; hint: string; progress: string };

/** What people read while the run is in this state. */
export const nfcWriteCopy = (session: NfcWriteSession): NfcWriteCopy => ({
  ...textsOf(session),
  progress: progressOf(session),
});

function progressOf(session: NfcWriteSession) {
  const { phase, index, targets } = session;
  const target = currentNfcTarget(session);
  // A finished run still points at its last target, and its summary should stand without that
  // name.
  if (!target || phase === 'FINISHED') return '';
  // The first of two targets reads "Mesa 1 · 1 de 2"; a single one needs only its name.
  return targets.length > 1 ? `${target.name} · ${index + 1} de ${targets.length}` : target.name;
}

function textsOf(session: NfcWriteSession): Omit<NfcWriteCopy, 'progress'> {
  // There is no default, so the compiler complains when a new phase has no text.
  switch (session.phase) {
    case 'IDLE':
      return { headline: 'Listo para grabar', hint: 'Elegí la protección y empezá.' };
    case 'WAITING':
      return {
        headline: 'Acercá el tag',
        hint: 'Apoyá el teléfono sobre el tag y no lo muevas.',
      };
    case 'WRITING':
      return { headline: 'Escribiendo…', hint: 'No separes el teléfono del tag.' };
    case 'LOCKING':
      return {
        headline: 'Bloqueando…',
        hint: 'Un segundo más: esto es lo que no se puede deshacer.',
      };
    case 'TAG_OK':
      // Comes before the look at `lock`, which is also true here and would claim that the tag is
      // locked.
      if (session.warning) {
        return {
          headline: 'Grabado, pero sin bloquear',
          hint: 'El tag funciona: quien lo escanee llega al menú. Pero quedó reescribible — grabalo de nuevo en otro tag si va pegado en el salón.',
        };
      }
      return {
        headline: session.lock ? 'Grabado y bloqueado' : 'Grabado',
        hint: 'Pegalo en su lugar y probalo con tu teléfono antes de seguir.',
      };
    case 'ERROR':
      return {
        headline: 'No se pudo grabar',
        hint: session.error ? nfcFailureMessage(session.error) : 'Probá de nuevo.',
      };
    case 'FINISHED':
      return summaryOf(session);
  }
}

function summaryOf({ ok, failed, targets }: NfcWriteSession) {
  // The number of written tags is the index: 0 and 1 have their own wording, and from 2 on the
  // lookup finds nothing and the plural is used.
  const headlines = ['No se grabó ningún tag', '1 tag grabado'];
  // Counts failed targets as well as those never reached. Of 5 targets with 2 written and 1
  // failed, 3 remain, "(1 con error)".
  const remaining = targets.length - ok.length;
  const errors = failed.length > 0 ? ` (${failed.length} con error)` : '';
  return {
    headline: headlines[ok.length] ?? `${ok.length} tags grabados`,
    hint:
      remaining > 0
        ? `Quedan ${remaining} sin grabar${errors}. Podés retomarlos cuando quieras.`
        : 'Listo.',
  };
}

export function nfcFailureMessage(failure: NfcWriteFailure): string {
  switch (failure.code) {
    case 'NO_TARGETS':
      return 'No hay ningún punto QR para grabar.';
    case 'NFC_UNAVAILABLE':
      // A detail that ends in a full stop is taken as a complete message, like the reason in
      // nfcSupport. Anything else is set into a sentence.
      return failure.detail.endsWith('.')
        ? failure.detail
        : `No se puede grabar: ${failure.detail}.`;
    case 'NFC_DISABLED':
      return 'El NFC está apagado. Activalo en los ajustes del teléfono y volvé a intentar.';
    case 'TAG_READ_ONLY':
      return 'Este tag ya está bloqueado: es de sólo lectura y no se puede reescribir. Usá uno nuevo.';
    case 'TAG_TOO_SMALL':
      return `La dirección no entra en este tag (${failure.needed} bytes y el tag tiene ${failure.capacity}). Usá un NTAG215 o 216.`;
    case 'TAG_NOT_NDEF':
      return 'Este tag no está formateado para NDEF. Probá con uno en blanco de los que vinieron con el pack.';
    case 'WRITE_FAILED':
      // The detail is the message of whatever error broke off the write, shown as it came.
      return `No se pudo escribir el tag (${failure.detail}). Apoyá el teléfono sobre el tag y no lo muevas hasta que avise.`;
  }
}
