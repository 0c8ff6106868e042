import config from '../../app.config';
import { test as base, expect } from '../../e2e/fixtures';
import { allViews, labelOf, viewsInSight } from './device/inSight';
import { createPhone } from './device/phone';
import type { ViewNode } from './device/views';

type Label = string | RegExp;

/** A phone with the app, out of its box. What went wrong in the app fails the story at its end. */
export const test = base.extend<{ phone: Phone }>({
  phone: async ({ demo }, use) => {
    const extra = { ...config.extra, apiBaseUrl: demo.apiUrl };
    const phone = inHands(createPhone({ ...config, extra }));
    await use(phone);
    phone.kill();
    expect(phone.failures).toEqual([]);
  },
});

export { expect };

export type Phone = ReturnType<typeof inHands>;

const matches = (node: ViewNode, label: Label) =>
  typeof label === 'string' ? labelOf(node) === label : label.test(labelOf(node));

/** What people do with it. They find things by what a screen reader says, and press as one does. */
function inHands(device: ReturnType<typeof createPhone>) {
  const drawn = () => device.views()?.roots() ?? [];
  const inSight = () => viewsInSight(drawn());

  const labels = () => [
    ...new Set(
      inSight()
        .filter(({ name, props }) => props.accessibilityLabel || name === 'RCTText')
        .map(labelOf),
    ),
  ];

  /** The one in front, once it is there. */
  async function find(label: Label, isWanted: (node: ViewNode) => boolean) {
    let found: ViewNode | undefined;
    const look = () => {
      found = inSight().findLast((node) => isWanted(node) && matches(node, label));
      return found ? 'there' : labels().slice(-50).join(' | ');
    };
    await expect.poll(look, { message: `${label} on the screen` }).toBe('there');
    return found as ViewNode;
  }

  return {
    ...device,
    async press(label: Label) {
      const target = await find(
        label,
        ({ props }) => props.accessible && props.onClick && !props.accessibilityState?.disabled,
      );
      device.views()?.tell(target, 'topClick');
    },
    async type(label: Label, text: string) {
      const field = await find(label, ({ name }) => /TextInput/.test(name));
      device.views()?.tell(field, 'topFocus');
      device.views()?.tell(field, 'topChange', { text, eventCount: 1 });
    },
    labels,
    /** Waits until the screen has what it asked for, and stands still. */
    async settle() {
      let before = '';
      const standsStill = () => {
        const last = before;
        before = labels().join();
        return before === last && !device.isLoading();
      };
      await expect.poll(standsStill, { intervals: [100] }).toBe(true);
    },
    /** How many of the frames around all signed-in screens there are, seen or not. */
    shells: () =>
      allViews(drawn()).filter(({ props }) => props.text === 'Ver perfil y ajustes').length,
    /** What lies on the device under keys that begin like this, where the end of the app doesn't reach it. */
    stored: (key: string) =>
      [...device.storage.texts].flatMap(([name, text]) => (name.startsWith(key) ? [text] : [])),
    see: async (label: Label) => void (await find(label, () => true)),
  };
}

/** Leaves the phone with somebody signed in at Centro. */
export async function signIn(phone: Phone, email = 'caja@boldo.test') {
  phone.start();
  await phone.type('Correo electrónico', email);
  await phone.type('Contraseña', 'Boldo2026');
  await phone.press('Iniciar sesión');
  await phone.press(/Centro/);
  await expect.poll(phone.shells).toBe(1);
}
