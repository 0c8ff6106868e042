import { httpStatusOf } from '@/core/errors/httpStatus';
import type { useSheetWrites } from '@/core/writes/useSheetWrites';

type Sheet = Pick<ReturnType<typeof useSheetWrites>, 'send' | 'refuse'>;

type Explanation = {
  doneText?: string;
  /** What a refusal with this status means here. The server gives no reason that people could read. */
  refusal: { status: number; text: string };
};

export async function sendExplained(
  { send, refuse }: Sheet,
  write: () => Promise<unknown>,
  { doneText, refusal }: Explanation,
) {
  let status: unknown;
  const isDone = await send(
    () =>
      write().catch((error) => {
        status = httpStatusOf(error);
        throw error;
      }),
    { doneText },
  );
  if (!isDone && status === refusal.status) refuse(refusal.text);
}
