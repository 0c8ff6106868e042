/*
 * Shows the form that creates, edits, deletes or publishes a menu plan for one date. The field
 * values and writes live in the form hook; this component lays them out, sends each edit back
 * through `change`, and adds what depends on the chosen menu and hours. The lists of menus and
 * branches come from the caller, who also says whether the menus are loading or failed.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { CatalogFormSheet } from '@/domain/catalog/forms/CatalogFormSheet';
import { useMenus } from '@/domain/catalog/menus/menuQueries';
import { Button, Callout, ChipGroup, Select, StateView, Text, TextField } from '@/ui';
import { TimePair } from '../components/TimePair';
import { useEndsNextDay } from '../components/useEndsNextDay';
import { LeftOutNote } from '../menu-form/LeftOutNote';
import { MEAL_PERIODS, type MenuPlan } from './menuPlans';
import { useMenuPlanForm } from './useMenuPlanForm';

export type Option = { value: string; label: string };

type MenuPlanFormSheetProps = {
  /** Missing for a new one. */
  plan?: MenuPlan;
  /**
   * Loaded by the caller. An empty list blocks a new plan, but not the editing of an old one.
   */
  menuOptions: readonly Option[];
  branchOptions: readonly Option[];
  /**
   * This and menusError concern the menu list alone: they swap the select for a skeleton or a
   * retry, and block saving, while the other fields stay usable.
   */
  menusLoading?: boolean;
  menusError?: boolean;
  retryMenus: () => void;
  onClose: () => void;
};

export function MenuPlanFormSheet({
  plan,
  menuOptions,
  branchOptions,
  menusLoading = false,
  menusError = false,
  retryMenus,
  onClose,
}: MenuPlanFormSheetProps) {
  // What is left in `form` goes to CatalogFormSheet as a whole, and its isPending and isDeleting
  // also hold back the publish button.
  const { fields, change, publish, isPublishing, ...form } = useMenuPlanForm(plan, onClose);
  // Only leads to a hint under the times. A plan ends by 23:59 of its date, so a night needs a
  // second plan on the next one.
  const endsNextDay = useEndsNextDay(fields.start, fields.end);
  // The options carry just an id and a name, while the note on products left out needs the whole
  // menu. It stays undefined, and the note hidden, until one is chosen and loaded.
  const menu = useMenus().data?.find(({ id }) => id === fields.menuId);
  // Tied to a new plan, since an existing one already has its menu.
  const hasNoMenu = !plan && menuOptions.length === 0;
  // Saving and publishing keep out of each other's way: isPublishing makes the sheet busy, and a
  // running save or deletion disables the publish button. That button exists only for a stored
  // plan that is still a draft, as a new one has no id to publish. The introduction is for new
  // plans only.
  return (
    <CatalogFormSheet
      title={plan ? 'Editar programación' : 'Programar un menú'}
      submitLabel={plan ? 'Guardar cambios' : 'Crear borrador'}
      form={form}
      deletion={plan && DELETION}
      isBusy={menusLoading || menusError || hasNoMenu || isPublishing}
      onClose={onClose}
    >
      {plan ? null : (
        <Callout
          icon={CalendarDays}
          title="Un menú para una fecha especial"
          description="Fija qué menú rige un día puntual y su franja (ej. Brunch el domingo 10–14h). Tiene prioridad sobre los horarios semanales del menú. Nace como borrador: publicalo para que aplique."
        />
      )}
      <StateView
        loading={menusLoading}
        skeletonRows={1}
        error={menusError}
        errorLabel="No se pudieron cargar los menús disponibles."
        onRetry={retryMenus}
        empty={hasNoMenu}
        emptyLabel="Primero creá un menú en Catálogo › Menús. Después podrás programarlo para una fecha."
      >
        <Select
          label="Menú*"
          placeholder="Elegí un menú"
          value={fields.menuId}
          options={menuOptions}
          onChange={(menuId) => change({ menuId })}
        />
      </StateView>
      {menu ? <LeftOutNote isPlanned menu={menu} /> : null}
      <TextField
        label="Fecha · año-mes-día*"
        placeholder="AAAA-MM-DD"
        autoCapitalize="none"
        keyboardType="numbers-and-punctuation"
        maxLength={10}
        value={fields.date}
        onChangeText={(date) => change({ date })}
      />
      <ChipGroup
        scroll
        label="Período"
        value={fields.mealPeriod}
        options={MEAL_PERIODS}
        onChange={(mealPeriod) => change({ mealPeriod })}
      />
      <TimePair
        start={fields.start}
        end={fields.end}
        placeholders={['12:00', '15:00']}
        onChangeStart={(start) => change({ start })}
        onChangeEnd={(end) => change({ end })}
      />
      {endsNextDay ? (
        <Text variant="caption" tone="muted">
          Un plan dura hasta las 23:59. Para después de medianoche, creá otro en la fecha siguiente.
        </Text>
      ) : null}
      <Select
        label="Sucursal"
        // The chosen one may be missing from the list, or the list itself.
        placeholder={fields.locationId ? 'Una sucursal' : 'Todas las sucursales'}
        allowClear
        value={fields.locationId}
        options={branchOptions}
        onChange={(locationId) => change({ locationId })}
      />
      <TextField
        label="Notas"
        placeholder="Opcional"
        multiline
        value={fields.notes}
        onChangeText={(notes) => change({ notes })}
      />
      {plan && !plan.isPublished ? (
        <Button
          title="Publicar plan"
          variant="secondary"
          loading={isPublishing}
          disabled={form.isPending || form.isDeleting}
          onPress={publish}
        />
      ) : null}
    </CatalogFormSheet>
  );
}

/**
 * Passed on only when there is a plan, so a new one offers no deletion.
 */
const DELETION = {
  title: 'Eliminar plan',
  message:
    'El plan deja de aplicarse. Los menús que armaba vuelven a mostrarse según su propia configuración.',
};
