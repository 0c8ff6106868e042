import type { QueryClient } from '@tanstack/react-query';
import { ApiError } from '@/core/api/apiError';
import { lookAtRoom } from './lookAtRoom';
import type { DiningTable } from './types';

const TAKEN = { errorCode: 'TABLE_ALREADY_OCCUPIED' };

/** Whoever sits there has no account yet, or has paid it: only people can tell whether they have left. */
export class MayBeTaken extends ApiError {
  constructor(readonly table: DiningTable) {
    super(409, TAKEN);
  }
}

/**
 * The last look before a party sits down. The service knows at most of the accounts at the table itself, not at
 * those that a colleague has just joined to it. `isOwn`: people know that it is free, or the party's.
 */
export async function refuseTakenTable(client: QueryClient, tableId: string, isOwn = false) {
  const room = await lookAtRoom(client);
  if (room.hasAccount(tableId)) throw new ApiError(409, TAKEN);
  const table = room.tableAt(tableId);
  if (table?.status === 'OCCUPIED' && !isOwn) throw new MayBeTaken(table);
}
