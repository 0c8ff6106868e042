/*
 * Takes the name, category and description of a product, for both the new and the edit page. Edits
 * go up as patches through change, and the name is the one field whose problem shows here.
 * children holds the photo picker of a new product; it stands above the name, or below it when the
 * screen is low.
 */
import type { ReactNode } from 'react';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { CategoryField } from '@/domain/catalog/categories/picker/CategoryField';
import { modality } from '@/platform/modality';
import { TextField } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useProblemFocus } from '@/ui/text/useProblemFocus';
import type { ProductFields } from '../productFields';
import type { Problem } from '../productProblems';

type ProductBasicsStepProps = {
  fields: ProductFields;
  change: (changes: Partial<ProductFields>) => void;
  problem: Problem | null;
  onSubmit: () => void;
  /** The photo of a new product. */
  children?: ReactNode;
};

export function ProductBasicsStep({
  fields,
  change,
  problem,
  onSubmit,
  children,
}: ProductBasicsStepProps) {
  // A turned phone shows little more than a field at once, and the name is the one to fill in.
  const { isLow } = useBreakpoint();
  // An empty list stands in until the categories have loaded.
  const { data: categories = [] } = useCategories();
  const canCreate = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  // Passes the problem itself when it concerns the name and false otherwise, so a problem about
  // the price does not call for this field.
  const nameField = useProblemFocus(problem?.about === 'name' && problem);
  // Ties the message to a name that is still blank, so it goes away once something other than
  // spaces is typed, even before problem is cleared.
  const isNameMissing = problem?.about === 'name' && !fields.name.trim();
  return (
    <>
      {isLow ? null : children}
      <TextField
        {...modality.initialFocus}
        ref={nameField}
        label="Nombre*"
        placeholder="Ej. Hamburguesa clásica"
        value={fields.name}
        onChangeText={(name) => change({ name })}
        onSubmitEditing={onSubmit}
        error={isNameMissing ? problem.text : undefined}
      />
      {isLow ? children : null}
      <CategoryField
        label="Categoría · opcional"
        value={fields.categoryId}
        categories={categories}
        canCreate={canCreate}
        onChange={(categoryId) => change({ categoryId })}
      />
      <TextField
        label="Descripción · opcional"
        placeholder="Ingredientes, características o qué incluye…"
        multiline
        value={fields.description}
        onChangeText={(description) => change({ description })}
        style={{ minHeight: 96 }}
      />
    </>
  );
}
