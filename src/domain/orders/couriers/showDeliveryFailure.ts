/*
 * Turns a failed change to a delivery into one toast. A DeliveryTakenError names the courier and
 * says whether they have left; other errors get the usual toast, reworded for a 409 that came
 * without a message of its own.
 */
import { extractErrorMessage, GENERIC_ERROR_MESSAGE } from '@/core/errors/errorMessage';
import { errorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { DeliveryTakenError } from './deliveryTakenError';

/** A courier or a colleague was faster, and the service has no words for it. */
const isOvertaken = (error: unknown) =>
  httpStatusOf(error) === 409 &&
  extractErrorMessage(error, { log: false }).title === GENERIC_ERROR_MESSAGE.title;

/** `notDone` stands above what may have happened. */
export function showDeliveryFailure(error: unknown, notDone: string) {
  if (error instanceof DeliveryTakenError) {
    addToast({
      title: `${error.courierName || 'Un repartidor'} ya tiene la entrega`,
      description: error.isOut
        ? 'Ya salió con el pedido. Si no tiene que llegar, avisale.'
        : 'Sigue a su cargo. En Repartidores la podés reasignar o cancelar.',
      color: 'warning',
    });
    return;
  }
  // The later spread wins, so an overtaken request replaces the title and description but keeps
  // the rest of the usual toast. Otherwise `false` is spread, which adds nothing.
  addToast({
    ...errorToast(error),
    ...(isOvertaken(error) && {
      title: notDone,
      description:
        'Algo cambió recién: un repartidor ya tomó la entrega, alguien la canceló, o el repartidor está ocupado. Mirá cómo está ahora.',
    }),
  });
}
