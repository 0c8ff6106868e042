import { addToast } from '@/core/notices/addToast';
import { accountName } from '../../cart/accountName';

/** What has left the cart of a round may have reached its account before, without anybody having heard of that. */
export const warnOfSentLines = (round: Parameters<typeof accountName>[0]) =>
  addToast({
    title: `Revisá ${accountName(round)}`,
    description:
      'Puede tener algo que sacaste del carrito después de enviarlo, sin que la cocina lo sepa.',
    color: 'warning',
    timeout: 0,
  });
