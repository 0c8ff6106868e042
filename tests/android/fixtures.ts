import config from '../../app.config';
import { test as base, expect } from '../../e2e/fixtures';
import { createDevice, type Window } from './device/createDevice';
import { allViews, labelOf, viewsInSight } from './device/inSight';
import type { ViewNode } from './device/views';

type Label = string | RegExp;

/** A device with the app, out of its box. What went wrong in the app fails the story at its end. */
export const test = base.extend<{ device: Device; window: Window }>({
  window: [{ width: 411, height: 891 }, { option: true }],
  device: async ({ demo, window }, use) => {
    const extra = { ...config.extra, apiBaseUrl: demo.apiUrl };
    const device = inHands(createDevice({ ...config, extra }, window));
    await use(device);
    device.kill();
    expect(device.failures).toEqual([]);
  },
});

export { expect };

export type Device = ReturnType<typeof inHands>;

const matches = (node: ViewNode, label: Label) =>
  typeof label === 'string' ? labelOf(node) === label : label.test(labelOf(node));

/** What people do with it. They find things by what a screen reader says, and press as one does. */
function inHands(device: ReturnType<typeof createDevice>) {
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
    /** Waits until the screen has what it asked for, and stands still: a list draws its rows below a moment later. */
    async settle() {
      const looks: string[] = [];
      const standsStill = () => {
        looks.push(device.isLoading() ? '' : labels().join());
        return looks.length > 4 && looks.slice(-4).every((look) => look && look === looks.at(-1));
      };
      await expect.poll(standsStill, { intervals: [100] }).toBe(true);
    },
    /** How many there are, seen or not. */
    screens: () => allViews(drawn()).filter(({ name }) => name === 'RNSScreen').length,
    /** What lies on the device under keys that begin like this, where the end of the app doesn't reach it. */
    stored: (key: string) =>
      [...device.storage().texts].flatMap(([name, text]) => (name.startsWith(key) ? [text] : [])),
    /** Whether the app still has this text, seen or not. */
    holds: (text: string) => allViews(drawn()).some(({ props }) => props.text === text),
    see: async (label: Label) => void (await find(label, () => true)),
  };
}

/** Leaves the device with somebody signed in at Centro. */
export async function signIn(device: Device, email = 'caja@boldo.test') {
  device.start();
  await device.type('Correo electrónico', email);
  await device.type('Contraseña', 'Boldo2026');
  await device.press('Iniciar sesión');
  await device.press(/Centro/);
  await expect.poll(device.labels).not.toContain('Elegí tu sucursal');
}
