import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import Layers from 'lucide-react-native/icons/layers';
import Plus from 'lucide-react-native/icons/plus';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCanEdit } from '@/core/permissions/accessLevels';
import { useModifierGroup } from '@/domain/catalog/modifiers/modifierGroupQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { NoHeaderActions } from '@/shell/header/NoHeaderActions';
import { SubAppHeader } from '@/shell/header/SubAppHeader';
import {
  Button,
  Callout,
  FormCollapsible,
  HeaderAction,
  Screen,
  SearchField,
  StateView,
  Text,
  useAppColor,
} from '@/ui';
import { space } from '@/ui/tokens';
import { GroupEditorSheet } from '../group-editor/GroupEditorSheet';
import { ModifierGroupRow } from './components/ModifierGroupRow';
import { GroupFormSheet } from './GroupFormSheet';
import { useModifierGroupsPageState } from './useModifierGroupsPageState';

/** One at a time: the editor and the form hand over to each other. */
type OpenSheet = { editor: ModifierGroup } | { form: ModifierGroup | 'new' } | null;

/** The groups that all products share. `initialGroupId` opens one of them at once. */
export function ModifiersListPage({ initialGroupId }: { initialGroupId?: string }) {
  const { items, search, ...list } = useModifierGroupsPageState();
  const isEditor = useCanEdit('catalog.modifier');
  const tone = useAppColor();
  const [sheet, setSheet] = useState<OpenSheet>(null);
  const edit = (group: ModifierGroup) => setSheet({ editor: group });
  const add = () => setSheet({ form: 'new' });
  const close = () => setSheet(null);
  const asked = useAskedGroup(initialGroupId, (group) =>
    // Whoever began something else meanwhile keeps it.
    setSheet((shown) => shown ?? { editor: group }),
  );
  const isEmpty = items.length === 0;
  return (
    <Screen
      header={
        <SubAppHeader
          title="Extras y Opcionales"
          description={list.summary}
          actions={
            isEditor ? (
              <HeaderAction icon={Plus} label="Nuevo grupo" primary onPress={add} />
            ) : (
              <NoHeaderActions />
            )
          }
        />
      }
      contentStyle={styles.content}
      onRefresh={list.refetch}
      refreshing={list.isRefreshing}
    >
      {asked.isLoadingError ? (
        <Callout
          variant="danger"
          title="No se pudo abrir el grupo"
          description="Reintenta para editar sus opciones."
          action={{ label: 'Reintentar', onPress: () => void asked.refetch() }}
        />
      ) : null}
      <FormCollapsible
        icon={CircleHelp}
        title="Cómo configurarlo · ver ejemplo"
        defaultOpen={!list.isLoading && !list.isError && isEmpty}
      >
        <Callout
          title="Grupo: Salsas · Opciones: ketchup y mayonesa"
          description="1. Crea el grupo. 2. Agrega sus opciones y recargos. 3. En cada producto, elige el grupo y define cuántas opciones incluye o permite."
        />
        <Text variant="caption" tone="muted">
          La receta define lo que consume cocina. Estas opciones definen lo que el cliente agrega,
          elige o pide quitar.
        </Text>
      </FormCollapsible>
      <SearchField
        aria-label="Buscar grupo"
        placeholder="Buscar grupo…"
        autoCapitalize="none"
        clearLabel="Limpiar búsqueda"
        focusColor={tone}
        value={search}
        onChangeText={list.setSearch}
      />
      <StateView
        loading={list.isLoading}
        error={list.isError}
        errorLabel="No se pudieron cargar los grupos."
        onRetry={list.refetch}
        empty={isEmpty}
        emptyIcon={Layers}
        emptyLabel={emptyLabel(search, isEditor)}
        emptyAction={
          isEditor && !search.trim() ? (
            <Button title="Crear grupo" fullWidth={false} onPress={add} />
          ) : null
        }
      >
        <View style={styles.rows}>
          {items.map((group) => (
            <ModifierGroupRow
              key={group.id}
              group={group}
              tone={tone}
              onPress={() => edit(group)}
            />
          ))}
        </View>
      </StateView>
      {sheet && 'editor' in sheet ? (
        <GroupEditorSheet
          key={sheet.editor.id}
          group={sheet.editor}
          canEdit={isEditor}
          onEditGroup={() => setSheet({ form: sheet.editor })}
          onClose={close}
        />
      ) : null}
      {sheet && 'form' in sheet ? (
        <GroupFormSheet
          group={sheet.form === 'new' ? undefined : sheet.form}
          onClose={close}
          onSaved={edit}
        />
      ) : null}
    </Screen>
  );
}

/** Opens the group that the screen was asked for, once it has loaded and only the first time. */
function useAskedGroup(id: string | undefined, open: (group: ModifierGroup) => void) {
  const [openedId, setOpenedId] = useState<string>();
  const asked = useModifierGroup(id);
  if (asked.data && asked.data.id !== openedId) {
    setOpenedId(asked.data.id);
    open(asked.data);
  }
  return asked;
}

function emptyLabel(search: string, isEditor: boolean) {
  if (search.trim()) return 'No hay grupos que coincidan con tu búsqueda.';
  return isEditor
    ? 'Un grupo junta opciones que el cliente elige al comprar (ej. Salsas → Ketchup, Mayonesa). Después lo asignás a tus productos.'
    : 'Todavía no hay grupos.';
}

const styles = StyleSheet.create({
  content: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: space.lg },
  rows: { gap: space.md },
});
