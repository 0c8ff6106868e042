import { useChangedJustNow } from '@/core/timing/useChangedJustNow';

/** Cooks press again without looking again, with their hands full. */
const LOOK_MS = 1000;

/** While true, nobody can have seen yet what stands there now. */
export const useChangedUnderFinger = (value: unknown) => useChangedJustNow(value, LOOK_MS);
