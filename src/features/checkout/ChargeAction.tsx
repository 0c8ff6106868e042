import { type ComponentProps, memo, type ReactNode, useState } from 'react';
import { toDecimal } from '@/core/money/money';
import { endLastChange } from '@/domain/sales/checkout/end/tellCharged';
import { CashReceived } from '@/domain/sales/payments/tender/CashReceived';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { useWhoCharges } from '@/domain/sales/payments/useWhoCharges';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { ChargeButton } from './ChargeButton';
import { ChargeHint } from './ChargeHint';

type ChargeActionProps = Omit<ComponentProps<typeof ChargeButton>, 'due'> & {
  tender: EnteredTender;
  /** With surcharge and tip. */
  total: number;
  /** What the service asks for: without all that the cashier adds or takes off. */
  due: number;
  /** Why the last press did not charge. In a row of its own, it would cover the ways to pay on a turned phone. */
  alert: ReactNode;
  /** What has to be entered before anybody can charge. */
  missing?: string | null;
  /** Who took the order, where it was there before. */
  waiterId?: string | null;
  /** Of several bills that are paid at once, the largest: the branch's rules hold for each. */
  largestBill?: number;
};

/** The end of each sheet that charges with one tender, always in sight. */
export const ChargeAction = memo(function ChargeAction({
  tender,
  total,
  due,
  alert,
  missing,
  waiterId,
  largestBill,
  loading = false,
  ...button
}: ChargeActionProps) {
  const { isLow } = useBreakpoint();
  const whoCharges = useWhoCharges();
  const amount = largestBill ?? toDecimal(total).minus(tender.tip).toNumber();
  const isLeftToOthers = whoCharges({ amount, waiterId }) !== null;
  const asked = [due, tender.terms].join();
  const changes = useChangesByOthers(total, asked);
  return (
    <>
      {isLow ? null : alert}
      <CashReceived
        tender={tender}
        total={total}
        asked={asked}
        isHeld={loading}
        onEnter={endLastChange}
        hint={(isLow && alert) || <ChargeHint missing={missing} isCharging={loading} />}
      >
        <ChargeButton
          {...button}
          due={changes}
          loading={loading}
          // The form says whom it is left to. A press asks again: the office may have just changed that.
          variant={isLeftToOthers ? 'secondary' : 'primary'}
        />
      </CashReceived>
    </>
  );
});

/** How often the total has changed along with what is asked for, and not by what the cashier enters alone. */
function useChangesByOthers(total: number, asked: string) {
  const [seen, setSeen] = useState({ total, asked, changes: 0 });
  if (seen.total !== total || seen.asked !== asked) {
    const isByOthers = seen.total !== total && seen.asked !== asked;
    setSeen({ total, asked, changes: seen.changes + (isByOthers ? 1 : 0) });
  }
  return seen.changes;
}
