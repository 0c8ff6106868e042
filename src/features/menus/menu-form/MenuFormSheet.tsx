/*
 * Creates or edits a menu in a full-screen sheet with three steps: data, products and schedule.
 * Until the sheet's hook reports a menu id, only the name and the state can be filled in; from
 * then on the step chips appear and the other two parts load the menu by that id. Name and state
 * go through the form and its footer button, while products and hours are saved as they are added
 * or removed. The hook also decides the step, the footer's label and what closing does.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import { CatalogFormFooter } from '@/domain/catalog/forms/CatalogFormFooter';
import { StepPanel } from '@/domain/catalog/forms/StepPanel';
import { useMenu } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { ChipGroup, FormSection, FormSheet, StateView, SwitchRow, Text, TextField } from '@/ui';
import { LeftOutNote } from './LeftOutNote';
import { MenuProductSection } from './products/MenuProductSection';
import { MenuScheduleSection } from './schedules/MenuScheduleSection';
import { type Step, useMenuSheet } from './useMenuSheet';

/**
 * The array gives the chips their order. Unlike `STEP_TEXTS`, it still compiles when a step is
 * left out, so a new step must be added here by hand.
 */
const STEPS: { value: Step; label: string }[] = [
  { value: 'data', label: 'Datos' },
  { value: 'products', label: 'Productos' },
  { value: 'schedule', label: 'Disponibilidad' },
];

/**
 * A full `Record`, so a new `Step` fails to compile until it has its text.
 */
const STEP_TEXTS: Record<Step, string> = {
  data: '1 · Nombre y estado',
  products: '2 · Qué productos incluye',
  schedule: '3 · Cuándo se aplica',
};

type MenuFormSheetProps = {
  /** Missing for a new one. */
  menu?: Menu;
  onClose: () => void;
};

/**
 * What is shown depends on the hook's `menuId` and not on `menu`, so the later steps can open as
 * soon as there is an id, even if the sheet began without a menu.
 */
export function MenuFormSheet({ menu, onClose }: MenuFormSheetProps) {
  const { form, menuId, step, goTo, primaryLabel, goOn, close, ...sheet } = useMenuSheet(
    menu,
    onClose,
  );
  // A name of nothing but spaces is trimmed to an empty one, and the title falls back to
  // "Configurar menú".
  const { dirty, isPending, name } = form;
  return (
    <FormSheet
      losesNothing
      fullScreen
      title={menuId ? name.trim() || 'Configurar menú' : 'Nuevo menú'}
      description={STEP_TEXTS[step]}
      scrollResetKey={step}
      footer={
        <CatalogFormFooter
          label={primaryLabel}
          pending={isPending}
          failure={sheet.failure}
          closeLabel="Cerrar"
          onClose={close}
          onSubmit={goOn}
        />
      }
      onClose={close}
    >
      {menuId ? (
        <>
          <ChipGroup value={step} options={STEPS} disabled={isPending} onChange={goTo} />
          <Text variant="caption" tone="muted" aria-live="polite">
            {`${dirty ? 'Nombre o estado con cambios sin guardar.' : 'Datos del menú guardados.'} Los productos y horarios se guardan al agregarlos o quitarlos.`}
          </Text>
        </>
      ) : null}
      <StepPanel isShown={step === 'data'}>
        <FormSection icon={BookOpen} title="Datos del menú">
          <TextField
            label="Nombre*"
            placeholder="Ej. Almuerzo o Desayuno"
            value={name}
            onChangeText={form.setName}
          />
          <SwitchRow
            label="Menú activo"
            hint="Un menú activo puede aplicarse según sus horarios o la programación del día. Pausarlo conserva su configuración."
            value={form.isActive}
            onValueChange={form.setIsActive}
          />
        </FormSection>
      </StepPanel>
      {menuId ? (
        <MenuParts menuId={menuId} step={step} onTypingSlot={sheet.setTypingSlot} />
      ) : (
        <Text variant="caption" tone="muted">
          Primero creá el menú. Después elegís sus productos y cuándo se aplica.
        </Text>
      )}
    </FormSheet>
  );
}

type MenuPartsProps = {
  menuId: string;
  step: Step;
  /**
   * Called with true while a time field of the schedule step holds text, and with false once both
   * are empty or the section unmounts.
   */
  onTypingSlot: (isTyping: boolean) => void;
};

function MenuParts({ menuId, step, onTypingSlot }: MenuPartsProps) {
  // The error shown is `!menu` and not the query's own, so a refetch that fails while a menu is
  // cached leaves the sections in place. JSX children are evaluated before `StateView` decides
  // what to show, which is why the lists below fall back to empty arrays.
  const { data: menu, isPending, refetch } = useMenu(menuId);
  return (
    <StateView
      loading={isPending}
      skeletonRows={3}
      error={!menu}
      errorLabel="No se pudo cargar el menú. Reintentá antes de seguir."
      onRetry={() => void refetch()}
    >
      {menu && step !== 'data' ? <LeftOutNote menu={menu} /> : null}
      <StepPanel isShown={step === 'products'}>
        <MenuProductSection menuId={menuId} products={menu?.products ?? []} />
      </StepPanel>
      <StepPanel isShown={step === 'schedule'}>
        <MenuScheduleSection
          menuId={menuId}
          schedules={menu?.schedules ?? []}
          onTyping={onTypingSlot}
        />
      </StepPanel>
    </StateView>
  );
}
