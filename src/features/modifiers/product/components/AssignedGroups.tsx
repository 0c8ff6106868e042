/*
 * Lists the modifier groups assigned to a product as cards and leaves the loading, failed and
 * empty states to StateView. The data comes from the page state passed in; nothing is kept here,
 * and adding a group or editing its rules goes back through callbacks. Without edit rights the
 * cards get no edit callback and the empty state no button.
 */
import ListPlus from 'lucide-react-native/icons/list-plus';
import type { ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { Button, StateView } from '@/ui';
import type { ProductModifiersPageState } from '../useProductModifiersPage';
import { AssignmentCard } from './AssignmentCard';

type AssignedGroupsProps = {
  page: ProductModifiersPageState;
  onAdd: () => void;
  onEditRules: (assignment: ProductModifierGroup) => void;
};

export function AssignedGroups({ page, onAdd, onEditRules }: AssignedGroupsProps) {
  const addLabel = firstStep(page);
  return (
    <StateView
      loading={page.isLoading}
      skeletonRows={3}
      error={page.isError}
      errorLabel="No se pudieron cargar los grupos de este producto."
      onRetry={page.readAssignments}
      empty={page.assignments.length === 0}
      emptyLabel={emptyLabel(page)}
      emptyIcon={ListPlus}
      emptyAction={
        page.isEditor && addLabel ? (
          <Button title={addLabel} fullWidth={false} onPress={onAdd} />
        ) : null
      }
    >
      {page.assignments.map((assignment) => (
        <AssignmentCard
          key={assignment.id}
          assignment={assignment}
          name={page.nameOf(assignment) ?? 'Grupo'}
          poolName={page.pools.find(({ id }) => id === assignment.creditPoolId)?.name}
          onEditRules={page.isEditor ? () => onEditRules(assignment) : undefined}
        />
      ))}
    </StateView>
  );
}

/**
 * A failed catalogue read comes first, because `groups` is undefined then and would fall through
 * to the last text, as it does while still loading.
 */
function emptyLabel({ isWithoutGroups, groups }: ProductModifiersPageState) {
  if (isWithoutGroups) {
    return 'No se pudo cargar la lista de grupos; reintentá para poder asignar.';
  }
  return groups?.length === 0
    ? 'Creá tu primer grupo y agregá sus opciones desde aquí.'
    : 'Este producto no tiene modificadores asignados.';
}

/**
 * Null hides the button. The empty catalogue has to be tested first, since it leaves
 * `availableGroups` empty too and would otherwise offer no first step.
 */
function firstStep({ groups, availableGroups }: ProductModifiersPageState) {
  if (groups?.length === 0) return 'Agregar extras y opciones';
  return availableGroups.length > 0 ? 'Asignar grupo' : null;
}
