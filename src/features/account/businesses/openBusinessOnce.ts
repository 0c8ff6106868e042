/*
 * Creates a business through `addOnce`, which is given the request, the list of the account's
 * businesses and a rule for telling whether the new one is among them.
 */
import { accountApi } from '@/core/api/accountApi';
import { addToast } from '@/core/notices/addToast';
import { addOnce } from '@/core/writes/addOnce';
import { listBusinesses } from './listBusinesses';

/** Answers the business without a session when it was opened by an attempt whose answer was lost. */
export function openBusinessOnce(name: string) {
  // Built from the name alone, so a repeated attempt with the same name carries the same key.
  const target = `open-business:${name}`;
  return addOnce({
    target,
    attempt: target,
    doneText: `${name} ya está creado.`,
    isUnique: true,
    sent: name,
    list: listBusinesses,
    // An exact comparison: "Mi Local" and "mi local" count as two businesses.
    isLike: (business) => business.name === name,
    send: () => accountApi.createBusiness(name),
    tellOfDoubled: () =>
      addToast({
        title: `${name} quedó creado dos veces`,
        description:
          'Se cortó la conexión al crearlo. La próxima vez, entrá al que ya tiene tu sucursal: el otro queda vacío.',
        color: 'warning',
        timeout: 0,
      }),
  });
}
