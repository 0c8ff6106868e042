/*
 * Turns a failed picture, whatever was thrown, into a title and mostly a description for the user.
 * The checks go from the specific to the general: timeout, known status, denied access, the app's
 * general messages, and at last a text for the phase that failed.
 */
import {
  type ErrorMessage,
  extractErrorMessage,
  GENERIC_ERROR_MESSAGE,
} from '@/core/errors/errorMessage';
import { httpStatusOf } from '@/core/errors/httpStatus';

/** How far a picture came: the library is open, the picture is here, it is on its way. */
export type UploadPhase = 'selection' | 'prepare' | 'upload';

type Failure = { name?: unknown; message?: unknown; code?: unknown };

const BY_STATUS: Readonly<Record<number, ErrorMessage>> = {
  413: { title: 'Imagen muy grande (máx 10 MB)' },
  403: {
    title: 'Sin permiso para subir imágenes',
    description: 'Tu rol necesita permiso para editar el catálogo o administrar este contenido.',
  },
  404: {
    title: 'La subida de imágenes no está disponible',
    description:
      'La API conectada no ofrece este servicio. Revisá el entorno o la versión del servidor.',
  },
  400: {
    title: 'No se pudo usar esa imagen',
    description: 'Elegí una foto JPG, PNG o WebP.',
  },
};

const BY_PHASE: Readonly<Record<UploadPhase, Required<ErrorMessage>>> = {
  selection: {
    title: 'No se pudo abrir esa foto',
    description: 'Probá con una foto JPG o PNG guardada en el dispositivo.',
  },
  prepare: {
    title: 'No se pudo preparar la foto',
    description: 'Probá con una foto JPG o PNG guardada en el dispositivo.',
  },
  upload: {
    title: 'No se pudo subir la imagen',
    description: 'La foto no se guardó. Revisá la conexión y volvé a intentar.',
  },
};

export function uploadErrorToast(error: unknown, phase: UploadPhase = 'upload'): ErrorMessage {
  // Anything may be thrown, even a string or null; those count as a failure without fields.
  const failure: Failure = typeof error === 'object' && error !== null ? error : {};
  const status = httpStatusOf(error);
  const code = typeof failure.code === 'string' ? failure.code : '';
  if (failure.name === 'TimeoutError') {
    return {
      title: 'La subida tardó demasiado',
      description: 'Revisá la conexión e intentá de nuevo.',
    };
  }
  // Without a status the key is no number of the table, so nothing is found and the checks go on.
  const known = BY_STATUS[Number(status)];
  if (known) return known;
  if (/PERMISSION|ACCESS_DENIED/.test(code)) {
    return {
      title: 'No se pudo acceder a la foto',
      description:
        'Revisá el permiso de Fotos de Kova o elegí otra imagen disponible en el dispositivo.',
    };
  }
  // A spread copies only own enumerable fields. An `Error` would lose its name and message, so
  // they are added by hand.
  const { name, message } = failure;
  const general = extractErrorMessage({ ...failure, name, message, status });
  // The generic title means that nothing better is known; then the phase says more.
  if (general.title !== GENERIC_ERROR_MESSAGE.title) return general;
  const { title, description } = BY_PHASE[phase];
  // Only 3 to 71 capitals, digits and underscores, starting with a capital, count as a code:
  // "ERR_FAILED_TO_PICK" is shown, "Bad Request" isn't.
  const isNamed = /^[A-Z][A-Z\d_]{2,70}$/.test(code);
  return { title, description: isNamed ? `${description} Código: ${code}.` : description };
}
