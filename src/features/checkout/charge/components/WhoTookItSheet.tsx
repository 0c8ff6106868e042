/*
 * Asks which of two people holds a sum that was taken but not registered. The colleague's button
 * answers `true` and "Yo" answers `false`; closing the sheet gives no answer and calls `onClose`
 * instead.
 */
import { formatCLP } from '@/core/money/money';
import type { MoneyQuestion } from '@/domain/sales/checkout/on-screen/checkoutState';
import { Button, PosBottomSheet, Text } from '@/ui';

type WhoTookItSheetProps = Pick<MoneyQuestion, 'sum'> & {
  colleague: string;
  onAnswer: (isColleague: boolean) => void;
  onClose: () => void;
};

/** Asked before money is booked on somebody's till that may lie in a colleague's. */
export const WhoTookItSheet = ({ sum, colleague, onAnswer, onClose }: WhoTookItSheetProps) => (
  <PosBottomSheet visible title={`¿Quién tiene estos ${formatCLP(sum)}?`} onClose={onClose}>
    <Text tone="muted">
      {`${colleague} los cobró en este equipo, y no llegaron a registrarse. Van a la caja de quien los tenga.`}
    </Text>
    <Button variant="secondary" title={colleague} onPress={() => onAnswer(true)} />
    <Button variant="secondary" title="Yo" onPress={() => onAnswer(false)} />
  </PosBottomSheet>
);
