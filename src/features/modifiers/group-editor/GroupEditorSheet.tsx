/*
 * Shows the options of one modifier group in a full sheet and lets those with `canEdit` add, edit
 * and reorder them. The query's list feeds the toolbar and the rows, while two local states say
 * whether rows can be moved and which option form is open on top. A press on a row or an add
 * button sets the second state, and closing the form clears it. Moves go straight to a mutation,
 * one for each step, so there is no order to save at the end.
 */
import ListPlus from 'lucide-react-native/icons/list-plus';
import Plus from 'lucide-react-native/icons/plus';
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { useRowMoves } from '@/domain/catalog/forms/useRowMoves';
import {
  useModifierOptions,
  useReorderModifierOptions,
} from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierGroup, ModifierOption } from '@/domain/catalog/modifiers/types';
import {
  BottomSheet,
  Button,
  Callout,
  FormSkeleton,
  RowSeparator,
  SheetFooter,
  SheetScroll,
  StateView,
} from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { colors, space } from '@/ui/tokens';
import { OptionFormSheet } from '../options/OptionFormSheet';
import { EditorToolbar } from './components/EditorToolbar';
import { OptionRow } from './components/OptionRow';

type GroupEditorSheetProps = {
  group: ModifierGroup;
  /**
   * When false, the add buttons are not rendered and the rows get no press or move handler, which
   * leaves a plain list.
   */
  canEdit: boolean;
  onEditGroup: () => void;
  onClose: () => void;
};

/** The options of one shared group, in the order in which the terminal offers them. */
export function GroupEditorSheet({ group, canEdit, onEditGroup, onClose }: GroupEditorSheetProps) {
  // `isLoadingError` is true only when the first load failed. A later refresh that fails keeps the
  // options on screen.
  const { data, isLoading, isLoadingError, refetch } = useModifierOptions(group.id);
  // The fallback is for counting and mapping. The toolbar gets `data` itself, because it has to
  // tell "not loaded" from "no options".
  const options = data ?? [];
  const reordering = useReorderModifierOptions(group.id);
  const [isSorting, setSorting] = useState(false);
  // Null means no form, 'new' a blank form, and an option the form for that option. 'new' is
  // turned into undefined before it reaches the form sheet.
  const [edited, setEdited] = useState<ModifierOption | 'new' | null>(null);
  // Decides where the add button goes: at the end of the scrolled list in a low window, where a
  // fixed footer would take height from the rows, and otherwise in the footer.
  const { isLow } = useBreakpoint();
  const add = () => setEdited('new');
  const moveRow = useRowMoves(options);
  // Delta -1 moves a row towards the start and 1 towards the end, so position 2 with -1 aims at
  // position 1. The catch is needed because `mutateAsync` returns a promise that rejects on
  // failure, and nothing else here would handle it.
  const move = (position: number, delta: 1 | -1) => {
    reordering.mutateAsync(moveRow(position, delta)).catch(showErrorToast);
  };
  // Waits for at least one option because the empty state brings its own add button, and two would
  // show otherwise. The same test keeps it away during loading and after a failed first load, when
  // the list is empty too.
  const addButton =
    canEdit && options.length > 0 ? (
      <Button
        title="Agregar opción"
        variant="secondary"
        leading={<Plus size={18} color={colors.text} />}
        onPress={add}
      />
    ) : null;
  return (
    <BottomSheet
      visible
      mode="full"
      title={group.name}
      contentBehindHeader={false}
      onClose={onClose}
      sheets={
        edited ? (
          <OptionFormSheet
            groupId={group.id}
            option={edited === 'new' ? undefined : edited}
            onClose={() => setEdited(null)}
          />
        ) : null
      }
    >
      <View style={styles.body}>
        <EditorToolbar
          options={data}
          canEdit={canEdit}
          isSorting={isSorting}
          onSort={setSorting}
          onEditGroup={onEditGroup}
        />
        {isLoading ? (
          <FormSkeleton rows={3} />
        ) : (
          <SheetScroll style={styles.list} contentContainerStyle={styles.rows}>
            <StateView
              error={isLoadingError}
              errorLabel="No se pudieron cargar las opciones."
              onRetry={() => void refetch()}
              empty={options.length === 0}
              emptyIcon={ListPlus}
              emptyLabel={
                canEdit
                  ? 'Sin opciones todavía. Agregá la primera para este grupo.'
                  : 'Sin opciones todavía.'
              }
              emptyAction={
                canEdit ? <Button title="Agregar opción" fullWidth={false} onPress={add} /> : null
              }
            >
              <Callout
                title="Opciones compartidas"
                description="Cambiar nombres o recargos afecta a todos los productos que usan este grupo. Cuántas opciones se permiten o incluyen se configura dentro de cada producto."
              />
              <View>
                {options.map((option, position) => (
                  <Fragment key={option.id}>
                    {position > 0 ? <RowSeparator inset={0} /> : null}
                    <OptionRow
                      option={option}
                      onPress={canEdit ? () => setEdited(option) : undefined}
                      isFirst={position === 0}
                      isLast={position === options.length - 1}
                      onMove={canEdit && isSorting ? (delta) => move(position, delta) : undefined}
                    />
                  </Fragment>
                ))}
              </View>
              {isLow ? addButton : null}
            </StateView>
          </SheetScroll>
        )}
        {addButton && !isLow ? (
          <SheetFooter surface={colors.dockSurface}>{addButton}</SheetFooter>
        ) : null}
      </View>
    </BottomSheet>
  );
}

/**
 * The list takes the height left between the toolbar and the footer, which keeps both in place
 * while the rows scroll.
 */
const styles = StyleSheet.create({
  body: { flex: 1, gap: space.md, paddingHorizontal: space.lg },
  list: { flex: 1 },
  rows: { gap: space.md, paddingBottom: space.xl },
});
