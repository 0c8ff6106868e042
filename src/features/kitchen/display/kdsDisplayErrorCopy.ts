/*
 * Turns a failed request into a status, and a status into the title and description that staff
 * read. The copy is chosen in order: no status, then server errors, then the table, then a general
 * text.
 */
import { httpStatusOf } from '@/core/errors/httpStatus';

type ErrorCopy = { title: string; description: string };

/** Null for a request that never reached the server. */
export function kdsDisplayErrorStatus(error: unknown): number | null {
  // Anything but a number becomes null, and so reads as a lost connection.
  const status = httpStatusOf(error);
  return typeof status === 'number' ? status : null;
}

const REFUSED_LINK: ErrorCopy = {
  title: 'Enlace no válido',
  description: 'El enlace fue regenerado. Pedí el enlace nuevo desde Configurar pantallas.',
};

const COPY: Partial<Record<number, ErrorCopy>> = {
  401: REFUSED_LINK,
  403: REFUSED_LINK,
  404: {
    title: 'Pantalla no disponible',
    description:
      'La pantalla está desactivada o fue eliminada. Pedile a un encargado que la reactive.',
  },
  429: {
    title: 'Demasiadas consultas',
    description: 'La pantalla se reconecta sola en un momento.',
  },
};

export function kdsDisplayErrorCopy(status: number | null): ErrorCopy {
  if (status === null) {
    return {
      title: 'Sin conexión',
      description: 'Esta pantalla no está llegando al servidor. Revisá la red del local.',
    };
  }
  // Comes before the table, so 500 and 503 share this text and an entry in COPY from 500 up would
  // never be reached.
  if (status >= 500) {
    return {
      title: 'El servidor tuvo un problema',
      description: 'No es la pantalla ni la red. Reintenta sola; si sigue, avisá al soporte.',
    };
  }
  // A status without an entry, such as 400, gets the general text.
  return (
    COPY[status] ?? {
      title: 'No se pudo cargar',
      description: 'La pantalla vuelve a intentar sola.',
    }
  );
}
