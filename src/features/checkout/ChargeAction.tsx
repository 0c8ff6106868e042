import type { ComponentProps } from 'react';
import { CashReceived } from '@/domain/sales/payments/tender/CashReceived';
import type { EnteredTender } from '@/domain/sales/payments/tender/useTender';
import { ChargeButton } from './ChargeButton';
import { ChargeHint } from './ChargeHint';

type ChargeActionProps = ComponentProps<typeof ChargeButton> & {
  tender: EnteredTender;
  /** With surcharge and tip. */
  total: number;
  /** What has to be entered before anybody can charge. */
  missing?: string | null;
};

/** The end of each sheet that charges with one tender, always in sight. */
export const ChargeAction = ({
  tender,
  total,
  missing,
  loading = false,
  ...button
}: ChargeActionProps) => (
  <CashReceived
    tender={tender}
    total={total}
    isHeld={loading}
    hint={<ChargeHint missing={missing} isCharging={loading} />}
  >
    <ChargeButton {...button} loading={loading} />
  </CashReceived>
);
