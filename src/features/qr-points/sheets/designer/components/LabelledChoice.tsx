import { View } from 'react-native';
import { Segmented, Text } from '@/ui';
import { space } from '@/ui/tokens';

type LabelledChoiceProps<Value extends string | number> = {
  label: string;
  /** None is marked for a value that is not among the options. */
  value: Value;
  options: readonly { value: Value; label: string }[];
  onChange: (value: Value) => void;
};

export const LabelledChoice = <Value extends string | number>(
  props: LabelledChoiceProps<Value>,
) => (
  <View style={{ gap: space.sm }}>
    <Text variant="label" tone="muted" style={{ marginLeft: 2 }}>
      {props.label}
    </Text>
    <Segmented {...props} />
  </View>
);
