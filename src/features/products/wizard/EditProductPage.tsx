/*
 * Edits one section of an existing product, picked by the section parameter. useProductEdit
 * supplies the fields, the problem, the save and the removal; the page maps the section to a step,
 * shows that step's component and wires the footer to save or leave. Until the product is read, a
 * skeleton or a retry view stands in under the same title. The edit and delete rights are
 * separate: without the first the footer offers only a way back, without the second the basics
 * section has no delete button.
 */
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { Button, FormSkeleton, StateView } from '@/ui';
import { FormProblems } from './components/FormProblems';
import { ProductBasicsStep } from './components/ProductBasicsStep';
import { ProductFormFooter } from './components/ProductFormFooter';
import { ProductFormScreen } from './components/ProductFormScreen';
import { ProductPricingStep } from './components/ProductPricingStep';
import { SaleRulesSection } from './components/SaleRulesSection';
import { noticeOf } from './productProblems';
import { PRODUCT_STEPS } from './productSteps';
import { useProductEdit } from './useProductEdit';

type EditProductPageProps = {
  productId: string;
  /** One of `PRODUCT_STEPS`; anything else opens the first one. */
  section: string | undefined;
};

/** Changes one section of a product. */
export function EditProductPage({ productId, section }: EditProductPageProps) {
  const edit = useProductEdit(productId);
  const leave = useLeavePage('/catalog');
  const { fields, isPending, mayEdit } = edit;
  const mayDelete = useCan(PERMISSIONS.CATALOG_DELETE_PRODUCT);
  const step = PRODUCT_STEPS.find(({ id }) => id === section) ?? PRODUCT_STEPS[0];
  const notice = noticeOf(edit.problem, PRODUCT_STEPS.indexOf(step));
  // Spread into whichever step is shown, so the onSubmit of a step is the same save as the footer
  // button's.
  const form = { fields, change: edit.change, onSubmit: edit.save };

  // Stands after the hooks, since React needs them called in the same order on every render.
  if (!edit.isRead) {
    return (
      <ProductFormScreen resource="catalog.product" title={step.editTitle}>
        <StateView error={edit.isUnreadable} onRetry={edit.readAgain}>
          <FormSkeleton />
        </StateView>
      </ProductFormScreen>
    );
  }
  return (
    <ProductFormScreen
      resource="catalog.product"
      title={step.editTitle}
      description={fields.name}
      hasWork={edit.isChanged}
      resetKey={`${notice?.text} ${edit.error}`}
      footer={
        <ProductFormFooter
          leaveLabel={mayEdit ? 'Cancelar' : 'Volver'}
          onLeave={leave}
          submitLabel={mayEdit ? 'Guardar cambios' : undefined}
          onSubmit={edit.save}
          isPending={isPending}
          hint="Guarda para aplicar los cambios de esta sección."
        />
      }
    >
      <FormProblems notice={notice} error={edit.error} />
      {step.id === 'basics' ? <ProductBasicsStep {...form} problem={edit.problem} /> : null}
      {step.id === 'pricing' ? <ProductPricingStep {...form} isNew={false} /> : null}
      {step.id === 'availability' ? <SaleRulesSection {...form} defaultOpen /> : null}
      {step.id === 'basics' && mayDelete ? (
        <Button
          title="Eliminar producto"
          variant="dangerText"
          loading={edit.isDeleting}
          disabled={isPending}
          onPress={edit.remove}
        />
      ) : null}
    </ProductFormScreen>
  );
}
