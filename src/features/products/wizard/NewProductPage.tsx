/*
 * Walks through creating a product on one page, with useNewProductPage holding the fields, photo,
 * stock, menus and current step. Step 0 takes the basics and photo, step 1 the price and, for a
 * SIMPLE product, its initial stock, and step 2 publication, menus, sale rules and a preview. The
 * footer button and the steps' own submit both call goOn. Once creation.created is set,
 * CreatedProduct replaces the wizard, so anything left over is retried there rather than by
 * submitting the form again.
 */
import Eye from 'lucide-react-native/icons/eye';
import { ImagePickerField } from '@/domain/catalog/pictures/ImagePickerField';
import { useLeavePage } from '@/shell/pages/useLeavePage';
import { useDeviceBack } from '@/shell/useDeviceBack';
import { Callout, FormCollapsible, StepIndicator, Text } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { CreatedProduct } from './components/CreatedProduct';
import { FormProblems } from './components/FormProblems';
import { FormStep } from './components/FormStep';
import { NewProductMenus } from './components/NewProductMenus';
import { NewProductStock } from './components/NewProductStock';
import { ProductBasicsStep } from './components/ProductBasicsStep';
import { ProductDraftPreview } from './components/ProductDraftPreview';
import { ProductFormFooter } from './components/ProductFormFooter';
import { ProductFormScreen } from './components/ProductFormScreen';
import { ProductPricingStep } from './components/ProductPricingStep';
import { PublicationSection } from './components/PublicationSection';
import { SaleRulesSection } from './components/SaleRulesSection';
import { noticeOf } from './productProblems';
import { PRODUCT_STEPS } from './productSteps';
import { useNewProductPage } from './useNewProductPage';

/** Creates a product in three steps. */
export function NewProductPage() {
  const page = useNewProductPage();
  const leave = useLeavePage('/catalog');
  const { fields, change, photo, stock, step, goTo, goOn, problem, creation, mayCreate } = page;
  const notice = noticeOf(problem, step);
  const { isLow } = useBreakpoint();
  // Undefined on the first step, which changes several things together: the screen gets no back
  // handler, the footer's first button leaves the page, and its label is Cancelar or Volver
  // instead of Atrás. On step 2 it leads to step 1.
  const goBack = step > 0 ? () => goTo(step - 1) : undefined;
  // After creation the step handler is withdrawn, because CreatedProduct registers its own. The
  // call stays above the early return to keep the hook order fixed.
  useDeviceBack(creation.created ? undefined : goBack);

  if (creation.created) {
    return (
      <CreatedProduct
        productId={creation.created.id}
        error={creation.error}
        isPending={creation.isPending}
        onRetry={() => creation.run(fields)}
      />
    );
  }

  const form = { fields, change, onSubmit: goOn };
  // FormStep is keyed by step, so each change of step mounts a new one and its focus handling
  // starts afresh. resetKey joins the step with both messages, so it changes when one of them
  // does.
  return (
    <ProductFormScreen
      resource="catalog.product.create"
      title="Nuevo producto"
      description={`Paso ${step + 1} de 3 · ${PRODUCT_STEPS[step]?.label}`}
      onBackPress={goBack}
      resetKey={`${step} ${notice?.text} ${creation.error}`}
      footer={
        <ProductFormFooter
          leaveLabel={goBack ? 'Atrás' : mayCreate ? 'Cancelar' : 'Volver'}
          onLeave={goBack ?? leave}
          submitLabel={mayCreate ? submitLabel(page) : undefined}
          onSubmit={goOn}
          isPending={creation.isPending}
          hint="Cambiar de sección conserva lo escrito. Guarda para aplicarlo."
        />
      }
    >
      <StepIndicator
        steps={PRODUCT_STEPS}
        currentIndex={step}
        onGoTo={goTo}
        compact={isLow}
        labels={isLow ? 'none' : 'all'}
      />
      <FormProblems notice={notice} error={creation.error} />
      <FormStep key={step}>
        {step === 0 ? (
          <ProductBasicsStep {...form} problem={problem}>
            <ImagePickerField
              square
              deferred
              folder="products"
              value={photo.draft ?? null}
              onChange={photo.setDraft}
            />
          </ProductBasicsStep>
        ) : null}
        {step === 1 ? (
          <>
            <ProductPricingStep {...form} isNew />
            {fields.productType === 'SIMPLE' ? (
              <NewProductStock stock={stock} problem={problem} onChanged={page.settleStock} />
            ) : null}
          </>
        ) : null}
        {step === 2 ? (
          <>
            <PublicationSection {...form} />
            <NewProductMenus {...page.menus} fields={fields} />
            <SaleRulesSection {...form} />
            {stock.units !== null ? (
              <Text variant="caption" tone="muted">
                {`Existencias iniciales: ${stock.units} unidades · inventario compartido del negocio.`}
              </Text>
            ) : null}
            <FormCollapsible icon={Eye} title="Revisar el producto antes de guardar">
              <ProductDraftPreview fields={fields} photo={photo.draft?.uri} />
            </FormCollapsible>
            <Callout
              title="Podrás seguir configurándolo"
              description="Después de crear el producto podrás completar sus variantes, extras, receta e inventario desde su detalle."
            />
          </>
        ) : null}
      </FormStep>
    </ProductFormScreen>
  );
}

/**
 * Before the last step the button reads Continuar. On the last it names what follows, so VARIANTED
 * gives Crear y agregar variantes; a product type not yet set counts as SIMPLE.
 */
const submitLabel = ({ isLast, fields }: ReturnType<typeof useNewProductPage>) =>
  isLast ? CREATE_LABELS[fields.productType ?? 'SIMPLE'] : 'Continuar';

/**
 * A new product type needs an entry here, as submitLabel looks the label up by type on the last
 * step.
 */
const CREATE_LABELS = {
  SIMPLE: 'Crear producto',
  VARIANTED: 'Crear y agregar variantes',
  BUNDLE: 'Crear y armar combo',
  SERVICE: 'Crear servicio',
} as const;
