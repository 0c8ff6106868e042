import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleMinus from 'lucide-react-native/icons/circle-minus';
import { colors } from '@/ui/tokens';

/** Null stands for a step of which nobody knows whether it is done. */
export function StepMark({ done }: { done: boolean | null }) {
  if (done) return <CircleCheck size={20} color={colors.success} />;
  const Mark = done === null ? CircleMinus : Circle;
  return <Mark size={20} color={colors.textFaint} />;
}
