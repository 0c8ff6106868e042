import { StyleSheet, View } from 'react-native';
import type { Failure } from '@/core/errors/failure';
import { Button, FailureNote, SheetFooter } from '@/ui';
import { useLeaveForm } from '@/ui/sheet/typedWork';
import { colors, space } from '@/ui/tokens';

type CatalogFormFooterProps = {
  label: string;
  pending: boolean;
  failure?: Failure | null;
  onSubmit: () => void;
  onClose: () => void;
  disabled?: boolean;
  closeLabel?: string;
};

/** The actions of a catalogue form, with what went wrong above them. */
export function CatalogFormFooter({
  label,
  pending,
  failure = null,
  onSubmit,
  onClose,
  disabled = false,
  closeLabel = 'Cancelar',
}: CatalogFormFooterProps) {
  const leaveForm = useLeaveForm();
  return (
    <View style={styles.margin}>
      <SheetFooter surface={colors.dockSurface}>
        <FailureNote failure={failure} />
        <View style={styles.actions}>
          <Button
            title={closeLabel}
            variant="ghost"
            fullWidth={false}
            disabled={pending}
            onPress={() => leaveForm(onClose)}
          />
          <Button
            title={label}
            loading={pending}
            disabled={disabled}
            style={styles.submit}
            onPress={onSubmit}
          />
        </View>
      </SheetFooter>
    </View>
  );
}

const styles = StyleSheet.create({
  // The panel reaches out over the margins of a sheet's body, and a form's footer has none.
  margin: { paddingHorizontal: space.lg },
  actions: { flexDirection: 'row', gap: space.md },
  submit: { flex: 1 },
});
