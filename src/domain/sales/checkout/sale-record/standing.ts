import type { SaleProgress } from './types';

type Standing = Pick<SaleProgress, 'standing'>;

/** Whether the server may have its order, whatever became of the answer. */
export const mayBeThere = ({ standing }: Standing) =>
  standing !== 'unsent' && standing !== 'refused';

/** Its order is the account of others, too: it is neither cancelled nor replaced, nor charged with this cart. */
export const isJoined = ({ standing }: Standing) =>
  standing === 'joined' || standing === 'presumed';

/** When its dishes were sent first for an account of others. */
export const sentToAccountAt = ({ accountAt }: Pick<SaleProgress, 'accountAt'>) =>
  accountAt ? new Date(accountAt.since).toISOString() : undefined;

/** Whether others have dishes on its order: a percentage would lower those, too. */
export const isOthersToo = (sale: Standing) => isJoined(sale) || sale.standing === 'shared';
