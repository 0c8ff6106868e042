/*
 * Shows the full-screen form that assigns a modifier group to a product or changes an assignment's
 * rules. The sections share one form object from useModifierAssignForm, reading its fields and
 * writing through its `change`. The rule sections wait until a group is chosen, and the exceptions
 * until there is a saved assignment, because they hang on its id. Saving goes through the
 * exceptions first and gives them the form's submit to follow.
 */
import CircleHelp from 'lucide-react-native/icons/circle-question-mark';
import ListTree from 'lucide-react-native/icons/list-tree';
import { SheetParts, useSheetParts } from '@/core/forms/sheetParts';
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import type { ModifierGroup, ProductModifierGroup } from '@/domain/catalog/modifiers/types';
import { Button, Callout, confirmDestructive, FormCollapsible, FormSheet, Text } from '@/ui';
import { ModifierOptionsPreview } from '../groups/ModifierOptionsPreview';
import { typedCount } from '../typedCount';
import { ChoiceKindSection } from './components/ChoiceKindSection';
import { GroupSection } from './components/GroupSection';
import { IncludedSection, type PoolOption } from './components/IncludedSection';
import { PresentationSection } from './components/PresentationSection';
import { QuantitySection } from './components/QuantitySection';
import { ModifierAdvancedRules } from './ModifierAdvancedRules';
import { useModifierAssignForm } from './useModifierAssignForm';

/**
 * `assignment` decides the mode: without it the group is picked here, and there is nothing to
 * remove and no exceptions to edit.
 */
type ModifierAssignSheetProps = {
  productId: string;
  /** Missing while a group is being assigned. */
  assignment?: ProductModifierGroup;
  /**
   * The title while editing, with a general one as fallback; a new assignment has its own title
   * and ignores this.
   */
  groupName?: string;
  /** Those that the product doesn't have yet. */
  availableGroups: readonly ModifierGroup[];
  /**
   * Passed on to IncludedSection, which leaves out the pool choice when the list is empty.
   */
  poolOptions: readonly PoolOption[];
  onClose: () => void;
};

/** Assigns a shared group to a product, or changes how the product offers it. */
export function ModifierAssignSheet({
  productId,
  assignment,
  groupName = 'Reglas del grupo',
  availableGroups,
  poolOptions,
  onClose,
}: ModifierAssignSheetProps) {
  const form = useModifierAssignForm(productId, assignment, onClose);
  // Links the exceptions to the one save button in the footer. `parts` reaches them through
  // SheetParts, `saveThen` puts them before the form, and `isSaving` keeps the footer pending
  // meanwhile. Calling form.submit directly from the footer would pass them by.
  const exceptions = useSheetParts();
  // While the group is null the footer stays disabled and no rules are shown. `ingredientMode`
  // also goes to the preview, so the options there follow the kind of choice as it is switched.
  // The exceptions, in contrast, take their group from the saved assignment, but their general
  // minimum and maximum from the typed texts: "2" and "3" reach them as 2 and 3 before anything is
  // saved.
  const { modifierGroupId, ingredientMode } = form.fields;
  return (
    <FormSheet
      fullScreen
      title={assignment ? groupName : 'Agregar grupo de opciones'}
      hasWork={form.isChanged}
      description="Reglas que se aplican solo a este producto"
      footer={
        <CatalogFormFooter
          label={assignment ? 'Guardar cambios' : 'Asignar grupo'}
          pending={form.isPending || exceptions.isSaving}
          disabled={form.isDeleting || !modifierGroupId}
          failure={form.failure}
          onSubmit={() => void exceptions.saveThen(form.submit)}
          onClose={onClose}
        />
      }
      onClose={onClose}
    >
      <FormCollapsible icon={CircleHelp} title="Qué cambia en esta pantalla">
        <Callout
          title="Reglas de este producto"
          description="Decide cuántas opciones puede elegir el cliente y qué incluye el precio. Los nombres y recargos se editan en el grupo compartido."
        />
      </FormCollapsible>
      {assignment ? null : <GroupSection form={form} availableGroups={availableGroups} />}
      {modifierGroupId ? (
        <>
          <FormCollapsible
            icon={ListTree}
            title="Ver opciones y recargos del grupo"
            defaultOpen={!assignment}
          >
            <ModifierOptionsPreview groupId={modifierGroupId} removal={ingredientMode} />
          </FormCollapsible>
          <ChoiceKindSection form={form} />
          <QuantitySection form={form} />
          <IncludedSection form={form} poolOptions={poolOptions} />
          <PresentationSection form={form} />
        </>
      ) : null}
      {assignment ? (
        <>
          <SheetParts value={exceptions.parts}>
            <ModifierAdvancedRules
              pmgId={assignment.id}
              productId={productId}
              currentGroupId={assignment.modifierGroupId}
              general={{
                minSelect: typedCount(form.fields.minSelect),
                maxSelect: typedCount(form.fields.maxSelect),
              }}
            />
          </SheetParts>
          <Button
            title="Quitar del producto"
            variant="ghost"
            loading={form.isDeleting}
            disabled={form.isPending}
            onPress={() => confirmRemoving(form.remove)}
          />
        </>
      ) : null}
      {modifierGroupId && !assignment ? (
        <Text variant="caption" tone="muted">
          Guarda el grupo para configurar excepciones por presentación o modo de consumo.
        </Text>
      ) : null}
    </FormSheet>
  );
}

/**
 * Runs the removal only once confirmed. It concerns this product's assignment; the shared group
 * isn't touched.
 */
const confirmRemoving = (onConfirm: () => void) =>
  confirmDestructive({
    title: 'Quitar del producto',
    message:
      'Este producto deja de ofrecer ese grupo al venderlo. El grupo sigue existiendo para los demás.',
    confirmLabel: 'Quitar',
    onConfirm,
  });
