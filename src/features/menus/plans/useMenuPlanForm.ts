/*
 * Feeds a menu plan, or blank fields for a new one, to the shared record sheet, which reads what
 * is typed through buildMenuPlanInput. Publishing goes through the sheet's saveAnd, which hands
 * over the record's id.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { menuPlanWrites, usePublishMenuPlan } from './menuPlanQueries';
import { buildMenuPlanInput, type MenuPlan, type MenuPlanFields, planTime } from './menuPlans';

export function useMenuPlanForm(plan: MenuPlan | undefined, onClose: () => void) {
  const { mutateAsync: publish, isPending: isPublishing } = usePublishMenuPlan();
  // Saved minutes become clock text here, and buildMenuPlanInput turns that text back into
  // minutes.
  const fields: MenuPlanFields = {
    menuId: plan?.menuId ?? null,
    date: plan?.date ?? '',
    mealPeriod: plan?.mealPeriod ?? 'LUNCH',
    start: plan ? planTime(plan.startMinute) : '',
    end: plan ? planTime(plan.endMinute) : '',
    locationId: plan?.locationId ?? null,
    notes: plan?.notes ?? '',
  };
  const { saveAnd, ...form } = useRecordSheet({
    record: plan,
    writes: menuPlanWrites,
    fields,
    read: buildMenuPlanInput,
    onClose,
  });
  return {
    ...form,
    /** What the screen shows, not what was saved before. */
    publish: () => saveAnd(({ id }) => publish(id)),
    isPublishing,
  };
}
