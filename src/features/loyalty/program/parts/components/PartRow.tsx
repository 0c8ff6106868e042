import Pencil from 'lucide-react-native/icons/pencil';
import Trash from 'lucide-react-native/icons/trash-2';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Icon } from '@/ui/icon';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';

type PartRowProps = {
  /** "nivel" */
  noun: string;
  canManage: boolean;
  /** The form is at work: another part in it would take the place of what was typed. */
  isSaving: boolean;
  isRemoving: boolean;
  onEdit: () => void;
  onRemove: () => void;
  children: ReactNode;
};

export const PartRow = ({
  noun,
  canManage,
  isSaving,
  isRemoving,
  onEdit,
  onRemove,
  children,
}: PartRowProps) => (
  <View style={styles.row}>
    <View style={styles.texts}>{children}</View>
    {canManage ? (
      <>
        <IconButton
          icon={Pencil}
          color={colors.textMuted}
          label={`Editar ${noun}`}
          disabled={isSaving}
          onPress={onEdit}
        />
        <IconButton
          icon={Trash}
          color={colors.danger}
          label={`Eliminar ${noun}`}
          disabled={isRemoving}
          onPress={onRemove}
        />
      </>
    ) : null}
  </View>
);

type IconButtonProps = {
  icon: Icon;
  color: string;
  label: string;
  disabled?: boolean;
  onPress: () => void;
};

const IconButton = ({ icon: Glyph, color, label, disabled = false, onPress }: IconButtonProps) => (
  <Pressable
    role="button"
    aria-label={label}
    aria-disabled={disabled}
    disabled={disabled}
    onPress={onPress}
    style={({ pressed }) => [styles.button, (pressed || disabled) && styles.dimmed]}
  >
    <Glyph size={18} color={color} />
  </Pressable>
);

const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  texts: { flex: 1, minWidth: 0, gap: 2, paddingVertical: space.sm },
  button: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
  },
  dimmed: { opacity: 0.5 },
});
