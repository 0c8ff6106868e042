/*
 * Lists the deleted tables in a full-screen sheet, from which they can be searched and restored.
 * The outer component checks the permission and places the close button; the inner one takes its
 * list, search and restoring state from `useDeletedTables` and hands each row its own restore
 * action. Loading, error and empty states go through `StateView`, and a failed restore is told
 * above the rows.
 */
import Armchair from 'lucide-react-native/icons/armchair';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { CatalogSetupIntro } from '@/domain/catalog/forms/CatalogSetupIntro';
import {
  Button,
  Callout,
  FormSheet,
  SearchField,
  SheetFooter,
  StateView,
  Text,
  useAppColor,
} from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { space } from '@/ui/tokens';
import { DeletedTableRow } from './components/DeletedTableRow';
import { useDeletedTables } from './useDeletedTables';

type DeletedTablesSheetProps = { onClose: () => void };

export function DeletedTablesSheet({ onClose }: DeletedTablesSheetProps) {
  // Read before the permission check, since hooks must run in the same order at every render, also
  // when nothing is shown.
  const { isLow } = useBreakpoint();
  // Without the permission `DeletedTables` is never mounted, so its hook doesn't run either.
  if (!useCan('BRANCH_SETTINGS_EDIT')) return null;
  // One button for two places: in the footer as a rule, but at the end of the content when
  // `isLow`, where the sheet gets no footer.
  const closeButton = <Button title="Cerrar" variant="secondary" onPress={onClose} />;
  return (
    <FormSheet
      fullScreen
      title="Recuperar mesas"
      description="Mesas eliminadas del salón"
      onClose={onClose}
      footer={
        isLow ? null : (
          <View style={styles.footer}>
            <SheetFooter>{closeButton}</SheetFooter>
          </View>
        )
      }
    >
      <CatalogSetupIntro
        icon={Armchair}
        title="De vuelta al salón"
        description="Recuperá una mesa sin tener que crearla otra vez."
      />
      <DeletedTables />
      {isLow ? closeButton : null}
    </FormSheet>
  );
}

function DeletedTables() {
  const appColor = useAppColor();
  // `total` counts the tables regardless of the search and `shown` holds those to list; the search
  // field depends on `total`, so it stays in reach when nothing matches.
  const { shown, total, isSearching, search, setSearch, failed, ...state } = useDeletedTables();
  // Tells an empty search result from an empty list, and only the first offers to clear the
  // search. With a total of 0 the text says that there is nothing to restore, even if a search is
  // still set.
  const isUnmatched = isSearching && total > 0;
  // The noun follows the total and not the matches: 1 of 5 reads "1 de 5 mesas eliminadas". While
  // `isBusy`, every row is disabled, but only the one whose id is `restoringId` shows as being
  // restored.
  return (
    <>
      {total > 0 ? (
        <SearchField
          value={search}
          onChangeText={setSearch}
          aria-label="Buscar mesa eliminada"
          placeholder="Buscar número o salón…"
          clearLabel="Limpiar búsqueda"
          autoCapitalize="none"
          focusColor={appColor}
        />
      ) : null}
      <StateView
        loading={state.isLoading}
        skeletonRows={3}
        error={state.isError}
        errorLabel="No se pudieron cargar las mesas eliminadas."
        onRetry={state.refetch}
        empty={shown.length === 0}
        emptyIcon={Armchair}
        emptyLabel={
          isUnmatched ? 'No encontramos mesas con esa búsqueda.' : 'No hay mesas para recuperar.'
        }
        emptyAction={
          isUnmatched ? (
            <Button title="Limpiar búsqueda" variant="ghost" onPress={() => setSearch('')} />
          ) : null
        }
      >
        <Text variant="caption" tone="muted">
          {`${isSearching ? `${shown.length} de ${total}` : total} ${
            total === 1 ? 'mesa eliminada' : 'mesas eliminadas'
          }`}
        </Text>
        {failed ? (
          <Callout
            variant="warning"
            title={`La mesa ${failed.code} no se recuperó`}
            description="Revisá el motivo del aviso y volvé a intentarlo. La mesa sigue en esta lista."
          />
        ) : null}
        <View style={styles.rows}>
          {shown.map((table) => (
            <DeletedTableRow
              key={table.id}
              table={table}
              isRestoring={table.id === state.restoringId}
              disabled={state.isBusy}
              onRestore={() => state.restore(table)}
            />
          ))}
        </View>
      </StateView>
    </>
  );
}

/**
 * `footer` pads only the pinned footer; the button within the content goes without it.
 */
const styles = StyleSheet.create({
  footer: { paddingHorizontal: space.lg },
  rows: { gap: space.sm },
});
