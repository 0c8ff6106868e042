/*
 * Lists the menu plans by date under today, upcoming and past, below a panel of what is active
 * now, and opens the form sheet for a new or tapped plan. Plans, menus and branches are read
 * separately, and the rows join them by id for their names. One piece of state says which sheet is
 * open. Those who can't edit products see the list but get neither the create button nor tappable
 * rows.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { View } from 'react-native';
import { isoDateInTz } from '@/core/dates/dates';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { formatQuantity } from '@/core/text/quantity';
import { useBranches } from '@/domain/branches/branchQueries';
import { useZoneHere } from '@/domain/branches/branchZone';
import { useMenus } from '@/domain/catalog/menus/menuQueries';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { useMinute } from '@/domain/live/clock/useMinute';
import { ListPage } from '@/shell/pages/ListPage';
import { Badge, ListRow, useAppColor } from '@/ui';
import { colors, SWITCHED_OFF } from '@/ui/tokens';
import { ActiveNowPanel } from '../active-now/ActiveNowPanel';
import { RowGroup } from '../components/RowGroup';
import { MenuPlanFormSheet, type Option } from './MenuPlanFormSheet';
import { useMenuPlans } from './menuPlanQueries';
import {
  formatPlanDate,
  groupPlansByDate,
  type MenuPlan,
  mealPeriodLabel,
  planTime,
} from './menuPlans';

export function MenuPlansPage() {
  const query = useMenuPlans();
  // Serves twice: its names appear in the rows, and the form picks from it and shows its loading
  // and error states.
  const menus = useMenus();
  // Empty while loading or after a failure; the rows then just leave out the branch.
  const branches = useBranches().data?.items ?? [];
  const menuOptions = (menus.data ?? []).map(toOption);
  const branchOptions = branches.map(toOption);
  const isEditor = useCan(PERMISSIONS.CATALOG_EDIT_PRODUCT);
  // Before somebody publishes a plan, its form tells what can't be sold then.
  useAllProducts({}, { enabled: isEditor });
  const color = useAppColor();
  const now = useMinute();
  const zone = useZoneHere();
  // Three cases in one: null is closed, 'new' is an empty form, and a plan is that plan's form.
  const [sheet, setSheet] = useState<MenuPlan | 'new' | null>(null);
  // The form takes a missing plan as a new one, so 'new' becomes undefined here.
  const edited = sheet === 'new' ? undefined : (sheet ?? undefined);

  const plans = query.data?.items ?? [];
  // Today is the date in the zone of the branch, not of the device: near midnight the two can
  // differ, and a plan would land in the wrong group.
  const { today, upcoming, past } = groupPlansByDate(plans, isoDateInTz(now, zone));
  // Keyed by the first plan of each group as an object, so that only that row finds a heading.
  // This works because the rows are spread from the same arrays, without copying the plans. An
  // empty group leaves undefined as its key, which no row matches.
  const headings = new Map([
    [today[0], 'Hoy'],
    [upcoming[0], 'Próximos'],
    [past[0], 'Pasados'],
  ]);

  // The sheet's key changes with the plan, so its form state starts afresh for each. menusError is
  // isLoadingError, true only when the first load failed: a failed refresh keeps the menus already
  // there. In a row, a menu not found reads "Menú", and filter(Boolean) drops a missing branch
  // together with its separator.
  return (
    <ListPage
      title="Plan de Menú"
      summary={`${formatQuantity(plans.length)} planes`}
      create={
        isEditor && {
          label: 'Nuevo plan',
          emptyLabel: 'Crear plan',
          onPress: () => setSheet('new'),
        }
      }
      intro={<ActiveNowPanel branches={branches} tone={color} />}
      query={query}
      rows={[...today, ...upcoming, ...past]}
      separator="fullLine"
      renderRow={(plan) => (
        <RowGroup heading={headings.get(plan)}>
          <View style={past.includes(plan) && SWITCHED_OFF}>
            <ListRow
              leading={<CalendarDays size={20} color={color} />}
              title={`${formatPlanDate(plan.date)} · ${mealPeriodLabel(plan.mealPeriod)}`}
              subtitle={[
                labelOf(menuOptions, plan.menuId) ?? 'Menú',
                `${planTime(plan.startMinute)}–${planTime(plan.endMinute)}`,
                labelOf(branchOptions, plan.locationId),
              ]
                .filter(Boolean)
                .join(' · ')}
              // Behind a long name of a menu there are still its times.
              subtitleLines={4}
              trailing={
                plan.isPublished ? (
                  <Badge label="Publicado" color={colors.success} />
                ) : (
                  <Badge label="Borrador" color={colors.warning} />
                )
              }
              accessibilityHint="Editá el plan o publicalo"
              onPress={isEditor ? () => setSheet(plan) : undefined}
            />
          </View>
        </RowGroup>
      )}
      errorLabel="No se pudieron cargar los planes."
      emptyLabel="Programá qué menú aplica cada día y franja (ej. Brunch los domingos de 10 a 14h). Creá el primero con +."
      emptyIcon={CalendarDays}
    >
      {sheet ? (
        <MenuPlanFormSheet
          key={edited?.id ?? 'new'}
          plan={edited}
          menuOptions={menuOptions}
          branchOptions={branchOptions}
          menusLoading={menus.isPending}
          menusError={menus.isLoadingError}
          retryMenus={() => void menus.refetch()}
          onClose={() => setSheet(null)}
        />
      ) : null}
    </ListPage>
  );
}

/**
 * Fits menus and branches alike, since both have an id and a name.
 */
const toOption = ({ id, name }: { id: string; name: string }): Option => ({
  value: id,
  label: name,
});

/**
 * A plan for all branches has a null locationId, matches no option and gets no label.
 */
const labelOf = (options: readonly Option[], id: string | null) =>
  options.find(({ value }) => value === id)?.label;
