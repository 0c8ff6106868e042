import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '../button/Button';
import { BottomSheet } from '../sheet/BottomSheet';
import { SheetScroll } from '../sheet/SheetScroll';
import { SearchField } from '../text/SearchField';
import { Text } from '../text/Text';
import { space } from '../tokens';

type PickerSheetProps = {
  visible: boolean;
  onClose: () => void;
  title: string;
  /** "Buscar categoría" */
  searchLabel: string;
  /** Of the search field, as "#RRGGBB". */
  color: string;
  /** What the search finds; without a text, everything. */
  rowsFor: (query: string) => readonly ReactNode[];
  /** "Sin categorías", of which people read that none match. */
  noneLabel: string;
  /** Adds what is missing, by the name that was looked for. */
  creation?: { label: string; onPress: (name: string) => void };
};

/** A full sheet in which one of many is looked up; its rows are `PickerRow`s. */
export function PickerSheet({
  visible,
  onClose,
  title,
  searchLabel,
  color,
  rowsFor,
  noneLabel,
  creation,
}: PickerSheetProps) {
  const [search, setSearch] = useState('');
  const query = search.trim();
  const rows = rowsFor(query);
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      mode="full"
      title={title}
      headerAccessory={
        <View style={styles.search}>
          <SearchField
            editable
            value={search}
            onChangeText={setSearch}
            aria-label={searchLabel}
            placeholder={searchLabel}
            clearLabel="Limpiar búsqueda"
            focusColor={color}
          />
        </View>
      }
    >
      <SheetScroll keyboardDismissMode="on-drag" contentContainerStyle={styles.list}>
        {rows.length > 0 ? (
          rows
        ) : (
          <Text tone="faint" style={styles.nothing}>
            {`${noneLabel} que coincidan con “${query}”.`}
          </Text>
        )}
        {creation ? (
          <Button
            title={query ? `${creation.label} “${query}”` : creation.label}
            variant="secondary"
            onPress={() => creation.onPress(query)}
          />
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
