/*
 * Puts a product's modifier groups on one page, with its shared credit pools and the sheets for
 * assigning, ordering and editing. useProductModifiersPage supplies the data, the names and the
 * right to edit, while the page itself keeps a single state value, the open sheet. The header
 * actions and AssignedGroups set that value and close resets it, so no two of these sheets are
 * open together. CreditPoolsSection works apart from this and keeps a sheet state of its own.
 */
import ArrowUpDown from 'lucide-react-native/icons/arrow-up-down';
import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ReorderSheet } from '@/domain/catalog/forms/ReorderSheet';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { useHideDock } from '@/shell/dock/useHideDock';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Callout, FormCollapsible, HeaderAction, RowSeparator, Text } from '@/ui';
import { ModifierAssignSheet } from '../assignment/ModifierAssignSheet';
import { CreditPoolsSection } from '../pools/CreditPoolsSection';
import { AssignedGroups } from './components/AssignedGroups';
import { useProductModifiersPage } from './useProductModifiersPage';

/** An assignment for editing its rules. */
type OpenSheet = ProductModifierGroup | 'add' | 'reorder' | null;

export function ProductModifiersPage({ id }: { id: string }) {
  const page = useProductModifiersPage(id);
  // nameOf may have no name for an assignment, for instance while the groups haven't loaded; the
  // order sheet then says "Grupo".
  const { assignments, availableGroups, nameOf, pools } = page;
  // The setter itself goes to AssignedGroups as onEditRules, so handing over an assignment is what
  // opens its editor.
  const [sheet, setSheet] = useState<OpenSheet>(null);
  const close = () => setSheet(null);
  // typeof null is "object" as well, so a closed sheet passes the test and its null becomes
  // undefined. "add" and "reorder" are strings and give undefined too, which leaves edited set
  // only for an assignment.
  const edited = typeof sheet === 'object' ? (sheet ?? undefined) : undefined;
  // Assigning needs the list of groups to choose from, so the header loses both of its actions
  // when that list couldn't be loaded, even for an editor.
  const canAssign = page.isEditor && !page.isWithoutGroups;
  useHideDock();
  // Ordering is offered from two assignments on. The note that all groups are assigned also waits
  // for page.groups, because an empty availableGroups proves nothing before the groups are there.
  // One sheet serves both adding and editing, and its key, the assignment's id or "add", mounts it
  // anew for each, so that no typed rule moves from one assignment to another.
  return (
    <PlainPage
      title="Extras y opciones"
      description={page.productName}
      actions={
        canAssign && assignments.length > 1 ? (
          <HeaderAction
            icon={ArrowUpDown}
            label="Ordenar grupos"
            onPress={() => setSheet('reorder')}
          />
        ) : null
      }
      create={canAssign && { label: 'Asignar grupo', onPress: () => setSheet('add') }}
    >
      <View style={styles.heading}>
        <Text role="heading" variant="subtitle">
          Grupos de este producto
        </Text>
        <Text variant="caption" tone="muted">
          Configura qué puede elegir el cliente al pedirlo.
        </Text>
      </View>
      <FormCollapsible icon={CircleHelp} title="Reglas y opciones · ¿cuál edito?">
        <Callout
          title="Dos cambios diferentes"
          description="Editar reglas cambia solo este producto. Editar opciones cambia nombres y recargos en todos los productos que usan el grupo."
        />
      </FormCollapsible>
      {page.groups && availableGroups.length === 0 && assignments.length > 0 ? (
        <Text variant="caption" tone="muted">
          Ya asignaste todos los grupos existentes.
        </Text>
      ) : null}
      {page.isWithoutGroups ? (
        <Callout
          variant="danger"
          title="No se pudieron cargar los grupos de modificadores"
          description="Puede ser un tema de permisos o de conexión. Los que este producto ya tenga asignados se muestran sin su nombre hasta que cargue."
          action={{ label: 'Reintentar', onPress: page.readGroups }}
        />
      ) : null}
      <AssignedGroups page={page} onAdd={() => setSheet('add')} onEditRules={setSheet} />
      <RowSeparator inset={0} />
      <CreditPoolsSection productId={id} />
      {sheet === 'reorder' ? (
        <ReorderSheet
          title="Ordenar grupos"
          hint="Este es el orden en que se piden al configurar el producto en el terminal."
          items={assignments}
          labelOf={(assignment) => nameOf(assignment) ?? 'Grupo'}
          onSave={page.saveOrder}
          onClose={close}
        />
      ) : null}
      {edited || sheet === 'add' ? (
        <ModifierAssignSheet
          key={edited?.id ?? 'add'}
          productId={id}
          assignment={edited}
          groupName={edited && nameOf(edited)}
          availableGroups={availableGroups}
          poolOptions={pools.map((pool) => ({
            value: pool.id,
            label: `${pool.name} · ${pool.credits} créditos compartidos`,
          }))}
          onClose={close}
        />
      ) : null}
    </PlainPage>
  );
}

const styles = StyleSheet.create({
  heading: { gap: 2 },
});
