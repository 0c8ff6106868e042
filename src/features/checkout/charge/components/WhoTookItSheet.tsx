import { View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { BottomSheet, Button, Text } from '@/ui';
import { space } from '@/ui/tokens';

type WhoTookItSheetProps = {
  /** With the tip. */
  sum: number;
  colleague: string;
  onAnswer: (isColleague: boolean) => void;
  onClose: () => void;
};

/** Asked before money is booked on somebody's till that may lie in a colleague's. */
export const WhoTookItSheet = ({ sum, colleague, onAnswer, onClose }: WhoTookItSheetProps) => (
  <BottomSheet visible title={`¿Quién tiene estos ${formatCLP(sum)}?`} onClose={onClose}>
    <View style={{ gap: space.md, padding: space.lg }}>
      <Text tone="muted">
        {`${colleague} los cobró en este equipo, y no llegaron a registrarse. Van a la caja de quien los tenga.`}
      </Text>
      <Button variant="secondary" title={colleague} onPress={() => onAnswer(true)} />
      <Button variant="secondary" title="Yo" onPress={() => onAnswer(false)} />
    </View>
  </BottomSheet>
);
