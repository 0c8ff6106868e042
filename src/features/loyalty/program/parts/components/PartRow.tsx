/*
 * Lays out one part of the list: its texts, and for those who may manage it the buttons to edit
 * and remove. The two are locked apart from each other: a running save blocks editing, a running
 * removal blocks removing.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import Trash from 'lucide-react-native/icons/trash-2';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { IconButton, RemoveButton } from '@/ui';
import { space } from '@/ui/tokens';

type PartRowProps = {
  /** "nivel" */
  noun: string;
  canManage: boolean;
  /** The form is at work: another part in it would take the place of what was typed. */
  isSaving: boolean;
  /**
   * True for all rows at once while one part is removed, since the panel keeps a single lock.
   */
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
        <IconButton icon={Pencil} label={`Editar ${noun}`} disabled={isSaving} onPress={onEdit} />
        <RemoveButton
          icon={Trash}
          label={`Eliminar ${noun}`}
          disabled={isRemoving}
          onPress={onRemove}
        />
      </>
    ) : null}
  </View>
);

/**
 * The texts may shrink below their natural width, so a long name doesn't push the buttons out.
 */
const styles = StyleSheet.create({
  row: { minHeight: 56, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  texts: { flex: 1, minWidth: 0, gap: 2, paddingVertical: space.sm },
});
