import { Button } from '../button/Button';
import { useLeaveForm } from './typedWork';

type CancelFormButtonProps = { disabled?: boolean; onPress: () => void };

/** Gives up the form that it stands in, and asks before typed work is lost. */
export function CancelFormButton({ disabled, onPress }: CancelFormButtonProps) {
  const leaveForm = useLeaveForm();
  return (
    <Button
      title="Cancelar"
      variant="ghost"
      disabled={disabled}
      onPress={() => leaveForm(onPress)}
    />
  );
}
