import { httpStatusOf } from '@/core/errors/httpStatus';
import type { useSheetWrites } from '@/core/writes/useSheetWrites';

type Sheet = Pick<ReturnType<typeof useSheetWrites>, 'send' | 'refuse'>;

type Explanation = {
  doneText?: string;
  failedText?: string;
  startAnother?: () => void;
  /** What a refusal means here, by its status. The server gives no reason that people could read. */
  refusals: Readonly<Record<number, string>>;
};

export async function sendExplained(
  { send, refuse }: Sheet,
  write: () => Promise<unknown>,
  { refusals, ...texts }: Explanation,
) {
  let status: unknown;
  const isDone = await send(
    () =>
      write().catch((error) => {
        status = httpStatusOf(error);
        throw error;
      }),
    texts,
  );
  const text = refusals[Number(status)];
  if (!isDone && text) refuse(text);
}
