import { useState } from 'react';
import { hapticError } from '@/core/haptics/haptics';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import { useAnswersEnter } from '@/domain/sales/payments/enterCharges';
import { Button, Text } from '@/ui';
import type { ButtonProps } from '@/ui/button/Button';

const TIME_TO_READ_MS = 1000;

type ChargeButtonProps = Omit<ButtonProps, 'onPress'> & {
  onPress: () => void;
  /** Changes whenever the service or a colleague changes the sum that is in sight. */
  due?: number | string;
  /** Something on the screen that isn't allowed any more: a press tells it instead of charging. */
  problem?: string | null;
};

/**
 * Takes the money. When an attempt stops to show another total, or a colleague changes it, a tap that was
 * meant for the last one must not agree to it before anybody has read it.
 */
export function ChargeButton({
  loading = false,
  due,
  problem,
  onPress,
  ...button
}: ChargeButtonProps) {
  const [isTold, setTold] = useState(false);
  const isResting = useChangedJustNow([loading, due].join(), TIME_TO_READ_MS);
  function tell() {
    hapticError();
    setTold(true);
  }
  const press = problem ? tell : onPress;
  const isBusy = !problem && (loading || isResting);
  useAnswersEnter(isBusy || button.disabled ? null : press);
  return (
    <>
      {problem && isTold ? (
        <Text role="alert" tone="danger" style={{ textAlign: 'center' }}>
          {problem}
        </Text>
      ) : null}
      <Button {...button} loading={isBusy} onPress={press} />
    </>
  );
}
