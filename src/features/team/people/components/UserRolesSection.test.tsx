/*
 * Renders the roles section on the state of a test shift and checks that the sentence about an
 * open till appears only when the person's last role is to be taken away. The same steps run
 * twice, first with two roles held and then with one.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { memberId } from '#demo/seed/people';
import { roleId } from '#demo/seed/roles';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import type { User } from '@/core/session/types';
import { useUser } from '@/domain/people/userQueries';
import { useUserAdmin } from '../useUserAdmin';
import { UserRolesSection } from './UserRolesSection';

const cashier = memberId('caja@boldo.test');

/**
 * Section calls useUserAdmin with a user, so it is mounted only once useUser has delivered one.
 */
function Page() {
  const { data: user } = useUser(cashier);
  return user ? <Section user={user} /> : null;
}

const Section = ({ user }: { user: User }) => (
  <UserRolesSection name="Rosa" user={user} admin={useUserAdmin(user)} />
);

test('whoever takes the last role of somebody with an open till reads what becomes of it', async () => {
  const shift = await startTestShift();
  const { roleAssignments } = shift.demo.state;
  const held = found(
    [...roleAssignments.values()].find((one) => one.memberId === cashier),
    'a role',
  );
  roleAssignments.set('second', { ...held, id: 'second', roleId: roleId('Garzón') });
  // Starts from an empty cache, so that the second run reads the roles again after one was
  // deleted.
  async function askToRemove(role: string) {
    queryClient.clear();
    render(
      <PhoneFrame>
        <Page />
      </PhoneFrame>,
      shift,
    );
    const button = await screen.findByRole('button', { name: `Quitar ${role}` });
    // The till sentence comes from a query of its own. Pressing before that has settled could
    // leave it out, and the check for its absence would pass for the wrong reason.
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    fireEvent.press(button);
    await screen.findByText(new RegExp(`pierde los permisos de «${role}»`));
    return screen.queryByText(/Tiene una caja abierta en Boldo Centro: si no la cierra antes/);
  }

  // The question is never confirmed, so «Garzón» is still held afterwards and has to be deleted by
  // hand before «Caja» is the last role.
  expect(await askToRemove('Garzón')).toBeNull();
  screen.unmount();
  roleAssignments.delete('second');
  expect(await askToRemove('Caja')).not.toBeNull();
  await shift.end();
});
