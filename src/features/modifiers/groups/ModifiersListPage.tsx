/*
 * Lists the modifier groups with a search, and opens one sheet at a time over them. The `sheet`
 * state is the single source of what is open: a row opens the editor, the editor can pass its
 * group to the form, and a saved form passes its group back to the editor. A group asked for by id
 * is fetched apart from the list, so it can open even when the list doesn't hold it. Permission to
 * edit decides on the create button, the editor's `canEdit` and the text of an empty list.
 */
import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import { useCanEdit } from '@/core/permissions/accessLevels';
import {
  useModifierGroup,
  useModifierGroups,
} from '@/domain/catalog/modifiers/modifierGroupQueries';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { ListPage } from '@/shell/pages/ListPage';
import { Callout, FormCollapsible, listSummary, Text, useAppColor } from '@/ui';
import { GroupEditorSheet } from '../group-editor/GroupEditorSheet';
import { ModifierGroupRow } from './components/ModifierGroupRow';
import { GroupFormSheet } from './GroupFormSheet';

/** One at a time: the editor and the form hand over to each other. */
type OpenSheet = { editor: ModifierGroup } | { form: ModifierGroup | 'new' } | null;

/** The groups that all products share. `initialGroupId` opens one of them at once. */
export function ModifiersListPage({ initialGroupId }: { initialGroupId?: string }) {
  const [search, setSearch] = useState('');
  // The typed text is part of the query, so `query.data` holds the groups for the search and not
  // the whole catalog.
  const query = useModifierGroups({ search });
  const isEditor = useCanEdit('catalog.modifier');
  const tone = useAppColor();
  const [sheet, setSheet] = useState<OpenSheet>(null);
  // Also serves as the form's `onSaved`, which is how a newly created group lands straight in the
  // editor where its options are added.
  const edit = (group: ModifierGroup) => setSheet({ editor: group });
  const close = () => setSheet(null);
  // The updater form matters here: it sees the sheet as it is when the group arrives, not as it
  // was when the request began.
  const asked = useAskedGroup(initialGroupId, (group) =>
    // Whoever began something else meanwhile keeps it.
    setSheet((shown) => shown ?? { editor: group }),
  );
  return (
    <ListPage
      title="Extras y Opcionales"
      summary={listSummary(query.data?.length ?? 0, null, 'grupos', 'grupo')}
      create={
        isEditor && {
          label: 'Nuevo grupo',
          emptyLabel: 'Crear grupo',
          onPress: () => setSheet({ form: 'new' }),
        }
      }
      intro={
        <>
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
            defaultOpen={query.data?.length === 0}
          >
            <Callout
              title="Grupo: Salsas · Opciones: ketchup y mayonesa"
              description="1. Crea el grupo. 2. Agrega sus opciones y recargos. 3. En cada producto, elige el grupo y define cuántas opciones incluye o permite."
            />
            <Text variant="caption" tone="muted">
              La receta define lo que consume cocina. Estas opciones definen lo que el cliente
              agrega, elige o pide quitar.
            </Text>
          </FormCollapsible>
        </>
      }
      search={{
        label: 'Buscar grupo',
        text: search,
        onChange: setSearch,
        emptyLabel: 'No hay grupos que coincidan con tu búsqueda.',
      }}
      query={query}
      rows={query.data}
      separator="gap"
      renderRow={(group) => (
        <ModifierGroupRow group={group} tone={tone} onPress={() => edit(group)} />
      )}
      errorLabel="No se pudieron cargar los grupos."
      emptyLabel={isEditor ? FIRST_GROUP : 'Todavía no hay grupos.'}
      emptyIcon={Layers}
    >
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
    </ListPage>
  );
}

const FIRST_GROUP =
  'Un grupo junta opciones que el cliente elige al comprar (ej. Salsas → Ketchup, Mayonesa). Después lo asignás a tus productos.';

/** Opens the group that the screen was asked for, once it has loaded and only the first time. */
function useAskedGroup(id: string | undefined, open: (group: ModifierGroup) => void) {
  const [openedId, setOpenedId] = useState<string>();
  const asked = useModifierGroup(id);
  // Both setters run during render, which React permits for a component's own state. Recording the
  // id is what ends the cycle: with "a" loaded and nothing recorded the group opens, and on the
  // next render "a" equals "a" and nothing happens. Comparing ids and not objects also keeps a
  // refetch of the same group from reopening a sheet that was closed.
  if (asked.data && asked.data.id !== openedId) {
    setOpenedId(asked.data.id);
    open(asked.data);
  }
  return asked;
}
