import { LinearTransition } from 'react-native-reanimated';

type Spring = { mass: number; energyThreshold?: number } & (
  | { damping: number; stiffness: number }
  | { duration: number }
);

/** All springs of the app. The library's own mass would keep each of them moving, unseen, for seconds. */
export const SPRINGS = {
  sheet: { damping: 24, stiffness: 240, mass: 0.7 },
  dialog: { damping: 22, stiffness: 320, mass: 0.7 },
  menu: { damping: 30, stiffness: 420, mass: 0.7 },
  scanner: { damping: 30, stiffness: 260, mass: 0.8 },
  /** Settles without overshoot. */
  drawer: { damping: 32, stiffness: 360, mass: 0.7 },
  notice: { damping: 22, stiffness: 300, mass: 0.75 },
  makeRoom: { damping: 24, stiffness: 240, mass: 1 },
  press: { damping: 18, stiffness: 260, mass: 1 },
  apps: { duration: 160, mass: 1 },
  /** It swings for long, and ends where nobody sees it any more: at a hundredth of its way. */
  badge: { damping: 6, stiffness: 200, mass: 1, energyThreshold: 1e-4 },
} as const satisfies Record<string, Spring>;

export type SpringName = keyof typeof SPRINGS;

/** For views that take their new place when one beside them comes or goes. */
export const MAKE_ROOM = LinearTransition.springify()
  .damping(SPRINGS.makeRoom.damping)
  .stiffness(SPRINGS.makeRoom.stiffness)
  .mass(SPRINGS.makeRoom.mass);
