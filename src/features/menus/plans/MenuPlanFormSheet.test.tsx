/*
 * Renders the plan sheet for a stored draft and expects the note on products left out, whatever
 * weekly slots its menu has. The demo state is changed before each render, and the cache is
 * emptied so that the sheet reads it again.
 */
import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { menuId } from '#demo/seed/menus';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { MenuPlanFormSheet } from './MenuPlanFormSheet';
import type { MenuPlan } from './menuPlans';

test('whoever plans a menu for a date reads what can’t be sold then', async () => {
  const shift = await startTestShift();
  const { menus } = shift.demo.state;
  const plan = { id: 'plan', menuId: menuId('Once'), date: '2031-09-18' } as MenuPlan;
  // Two extremes: no weekly slot at all, and the very slots of another menu. A planned date must
  // read the same in both.
  const [none, sharedWithAnother] = [[], menus.get(menuId('Carta'))?.schedules];
  for (const schedules of [none, sharedWithAnother]) {
    Object.assign(menus.get(plan.menuId) ?? {}, { schedules });
    // Without this the second round could show the menu cached by the first, with its empty
    // schedules.
    queryClient.clear();
    const { unmount } = render(
      <PhoneFrame>
        <MenuPlanFormSheet
          plan={plan}
          menuOptions={[]}
          branchOptions={[]}
          retryMenus={() => {}}
          onClose={() => {}}
        />
      </PhoneFrame>,
      shift,
    );
    expect(
      await screen.findByText(/^\d+ productos .* quedan afuera\. Agregá al menú/),
    ).toBeVisible();
    expect(screen.getByText('En su horario se vende solo lo de este menú')).toBeVisible();
    unmount();
  }
  await shift.end();
});
