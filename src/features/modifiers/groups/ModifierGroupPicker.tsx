import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { BottomSheet, SearchField, SheetScroll, Text, useAppColor } from '@/ui';
import { space } from '@/ui/tokens';
import { ModifierGroupPickerRow } from './ModifierGroupPickerRow';

type ModifierGroupPickerProps = {
  visible: boolean;
  onClose: () => void;
  groups: readonly ModifierGroup[];
  activeId: string | null;
  onSelect: (id: string) => void;
};

export function ModifierGroupPicker({
  visible,
  onClose,
  groups,
  activeId,
  onSelect,
}: ModifierGroupPickerProps) {
  const color = useAppColor();
  const [search, setSearch] = useState('');
  const query = search.trim();
  const listed = groups.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase()));
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      mode="full"
      title="Grupo de modificadores"
      headerAccessory={
        <View style={styles.search}>
          <SearchField
            editable
            value={search}
            onChangeText={setSearch}
            aria-label="Buscar grupo"
            placeholder="Buscar grupo"
            clearLabel="Limpiar búsqueda"
            focusColor={color}
          />
        </View>
      }
    >
      <SheetScroll keyboardDismissMode="on-drag" contentContainerStyle={styles.list}>
        {listed.map((group) => (
          <ModifierGroupPickerRow
            key={group.id}
            group={group}
            selected={group.id === activeId}
            color={color}
            onPress={() => {
              onSelect(group.id);
              onClose();
            }}
          />
        ))}
        {listed.length === 0 ? (
          <Text tone="faint" style={styles.nothing}>
            {`Sin grupos que coincidan con “${query}”.`}
          </Text>
        ) : null}
      </SheetScroll>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  search: { paddingHorizontal: space.lg },
  list: { gap: space.xs, paddingHorizontal: space.lg, paddingBottom: space.xxl },
  nothing: { paddingVertical: space.xl, textAlign: 'center' },
});
