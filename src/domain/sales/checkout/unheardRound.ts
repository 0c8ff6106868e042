import type { DraftItem } from '@/domain/orders/types';

type SentRound = { orderId: string; roundId: string; lines: readonly DraftItem[] };

/** The round sent last, while it is perhaps on its order without anybody having heard of that. */
export const unheardRound: { current: SentRound | null } = { current: null };
