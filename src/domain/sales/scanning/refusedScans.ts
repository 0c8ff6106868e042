import { hapticError } from '@/core/haptics/haptics';
import { addToast, dismissNotice, isNoticeShown } from '@/core/notices/addToast';

type Refusal = {
  /** The product, or the code where nobody knows what it stands for. */
  what: string;
  reason: string;
};

/** What was scanned and isn't in the cart, by its code. Of a whole basket, one notice names it all. */
const refusals = new Map<string, Refusal>();
let notice = '';

/** Whoever scans looks at the goods, which would leave unpaid: it stays until somebody has seen it. */
export function refuseScan(code: string, what: string, reason: string) {
  // Somebody has seen to the others.
  if (!isNoticeShown(notice)) refusals.clear();
  refusals.set(code, { what, reason });
  tellRefusals();
  hapticError();
}

/** Scanned once more, it was taken. */
export function withdrawRefusal(code: string) {
  if (!refusals.delete(code)) return;
  if (refusals.size === 0) dismissNotice(notice);
  else if (isNoticeShown(notice)) tellRefusals();
}

function tellRefusals() {
  const all = [...refusals.values()];
  const [first] = all;
  if (!first) return;
  const names = all.map(({ what }) => what).join(', ');
  notice = addToast({
    ...(all.length === 1
      ? { title: `${first.what} no se agregó`, description: first.reason }
      : {
          title: `${all.length} productos no se agregaron`,
          description: `${names}. Tocalos en la lista o escanealos de nuevo.`,
        }),
    color: 'warning',
    timeout: 0,
    staysInFront: true,
    dedupeKey: 'refused-scans',
  });
}
