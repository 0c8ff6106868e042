/*
 * Chooses the Spanish sentence for a failed share by its code; `subject` and `detail` each fill a
 * gap in a single message.
 */
import type { ShareFailure } from './shareSvgAsPng';

/** `subject` is a noun phrase with its article, such as "La tarjeta". */
export function shareFailureMessage({ code, detail }: ShareFailure, subject = 'La imagen') {
  switch (code) {
    case 'NOT_READY':
      return `${subject} todavía no terminó de dibujarse.`;
    case 'SHARING_UNAVAILABLE':
      return 'Este dispositivo no permite compartir archivos.';
    case 'RENDER_FAILED':
      return 'No se pudo generar la imagen. Probá de nuevo.';
    case 'NATIVE_FS_MISSING':
      return `No se puede guardar la imagen en esta build (${detail}). Reiniciá el servidor de desarrollo con la caché limpia y volvé a compilar la app.`;
    case 'SHARE_FAILED':
      return 'No se pudo abrir la hoja de compartir. Probá de nuevo.';
    // The cases above cover each code of the union, so only a value from outside the type ends
    // here.
    default:
      return '';
  }
}
