import { useEffect, useLayoutEffect, useState } from 'react';
import { hapticError } from '@/core/haptics/haptics';
import { useAnswersEnter } from '@/domain/sales/payments/enterCharges';
import { Button, Text } from '@/ui';
import type { ButtonProps } from '@/ui/button/Button';

const TIME_TO_READ_MS = 1000;

type ChargeButtonProps = Omit<ButtonProps, 'onPress'> & {
  onPress: () => void;
  /** Something on the screen that isn't allowed any more: a press tells it instead of charging. */
  problem?: string | null;
};

/**
 * Takes the money. When an attempt stops to show another total, the next of several impatient taps must
 * not agree to it before anybody has read it.
 */
export function ChargeButton({ loading = false, problem, onPress, ...button }: ChargeButtonProps) {
  const [isTold, setTold] = useState(false);
  const [isResting, setResting] = useState(false);
  useLayoutEffect(() => (loading ? () => setResting(true) : undefined), [loading]);
  useEffect(() => {
    if (!isResting) return;
    const timer = setTimeout(() => setResting(false), TIME_TO_READ_MS);
    return () => clearTimeout(timer);
  }, [isResting]);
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
