/*
 * Plays a device whose wall clock may be wrong and checks what serviceClock makes of it. A row
 * gives the clock's error at the start and a script of service answers, passing time, sleep,
 * settings and orders; ten more minutes follow. The first table wants serviceNow within a minute
 * of the true time with no further answer. The second lets the service answer after an order, then
 * wants asSetNow to give each order its true time to the millisecond.
 */
import type * as ServiceClock from './serviceClock';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const YEARS = 7 * 365 * 24 * HOUR;

/** A device on which the app starts at that moment, with a clock that may be wrong. */
function startDevice(error: number) {
  let time = Date.parse('2026-12-26T22:00:00Z');
  let running = 0;
  const clocks = [
    jest.spyOn(Date, 'now').mockImplementation(() => time + error),
    jest.spyOn(performance, 'now').mockImplementation(() => running),
  ];
  let clock!: typeof ServiceClock;
  // The module keeps its state in variables and reads the clock while loading, so each device
  // needs its own copy, loaded after both clocks are mocked.
  jest.isolateModules(() => {
    clock = require('./serviceClock');
  });
  const notes: [noted: string, at: number][] = [];
  return {
    clock,
    notes,
    time: () => time,
    pass(milliseconds: number) {
      time += milliseconds;
      running += milliseconds;
    },
    sleep(milliseconds: number) {
      // The running timer stands still during sleep, so the wall clock gets ahead of it without
      // having been set.
      time += milliseconds;
    },
    set(milliseconds: number) {
      error += milliseconds;
    },
    sell: () => notes.push([new Date(clock.serviceNow()).toISOString(), time]),
    hear: () => clock.compareClocks(time),
    end() {
      for (const one of clocks) one.mockRestore();
    },
  };
}

type Device = ReturnType<typeof startDevice>;

it.each<[string, number, (device: Device) => void]>([
  ['is right', 0, ({ hear }) => hear()],
  [
    'was set back by an hour since',
    0,
    ({ hear, pass, set }) => {
      hear();
      pass(5 * MINUTE);
      // The clock falls from 22:05 to 21:05, but the running timer says it can't be earlier than
      // 22:05. So `ahead` becomes minus one hour, and serviceNow still gives 22:05.
      set(-HOUR);
    },
  ],
  [
    'was an hour fast, and put right since',
    HOUR,
    ({ hear, set }) => {
      hear();
      set(-HOUR);
    },
  ],
  [
    'was an hour slow, and put right since',
    -HOUR,
    ({ hear, set }) => {
      hear();
      set(HOUR);
    },
  ],
  [
    'was set back for a while',
    0,
    ({ hear, set, clock, pass }) => {
      hear();
      set(-HOUR);
      // Has the clock looked at while it is wrong; otherwise both settings would fall between two
      // looks.
      clock.serviceNow();
      pass(MINUTE);
      set(HOUR);
    },
  ],
  [
    'was set back for a while, and put right by hand',
    0,
    ({ hear, set, clock, pass }) => {
      hear();
      set(-HOUR);
      clock.serviceNow();
      pass(5 * MINUTE);
      // Leaves the clock 40 seconds fast, which is within the minute allowed below.
      set(HOUR + 40_000);
    },
  ],
  [
    'was an hour fast, and put right by hand after a night of sleep',
    HOUR,
    ({ hear, sleep, set, clock }) => {
      hear();
      sleep(8 * HOUR);
      clock.serviceNow();
      // The running timer missed the night, so the earliest possible time is still 22:00 and can't
      // show that the clock went back. Here the result hangs on `isRight` from deviceClock.
      set(40_000 - HOUR);
    },
  ],
  [
    'began years back, and was put right since',
    -YEARS,
    ({ hear, set }) => {
      hear();
      set(YEARS);
    },
  ],
  [
    'was set ahead for a while',
    0,
    ({ hear, pass, set, clock }) => {
      hear();
      set(HOUR);
      clock.serviceNow();
      pass(MINUTE);
      set(-HOUR);
    },
  ],
  [
    'was some minutes slow, set ahead for a while, and put right by hand',
    -5 * MINUTE,
    ({ hear, pass, set, clock }) => {
      hear();
      set(HOUR);
      clock.serviceNow();
      pass(MINUTE);
      set(5 * MINUTE + 40_000 - HOUR);
    },
  ],
  [
    'went on while the device slept',
    0,
    ({ hear, sleep }) => {
      hear();
      sleep(8 * HOUR);
    },
  ],
])(
  "without a network, it is the service's time on a device whose clock %s",
  (_case, error, live) => {
    const device = startDevice(error);
    live(device);
    device.pass(10 * MINUTE);
    // Nobody sets one to the second.
    expect(Math.abs(device.clock.serviceNow() - device.time())).toBeLessThan(MINUTE);
    device.end();
  },
);

it.each<[string, number, (device: Device) => void]>([
  [
    'jumped ahead by an hour',
    0,
    ({ hear, set }) => {
      hear();
      set(HOUR);
    },
  ],
  [
    'was set ahead by three hours, and put right between two orders',
    0,
    ({ hear, set, sell, pass }) => {
      hear();
      set(3 * HOUR);
      sell();
      pass(5 * MINUTE);
      set(-3 * HOUR);
    },
  ],
  [
    'was set ahead by three hours between two orders, and put right, since the app started without a network',
    0,
    ({ set, sell, pass }) => {
      sell();
      pass(5 * MINUTE);
      set(3 * HOUR);
      // Noted as 01:05 though it is 22:05, so it must move back three hours. The first order,
      // noted at 22:00 before the setting, must stay as it is.
      sell();
      pass(5 * MINUTE);
      set(-3 * HOUR);
    },
  ],
  [
    'was set ahead by an hour between two orders, since the app started without a network',
    0,
    ({ set, sell, pass }) => {
      sell();
      pass(5 * MINUTE);
      set(HOUR);
    },
  ],
  ['was an hour fast since the start', HOUR, () => undefined],
  [
    'was three hours fast at the start, and put right between two orders',
    3 * HOUR,
    ({ sell, pass, set }) => {
      sell();
      pass(5 * MINUTE);
      set(-3 * HOUR);
    },
  ],
  [
    'began years back after a flat battery, and was put right by the network',
    -YEARS,
    ({ sell, pass, set }) => {
      sell();
      pass(5 * MINUTE);
      set(YEARS);
    },
  ],
  [
    'was right, after a night of sleep',
    0,
    ({ hear, sell, sleep }) => {
      hear();
      sell();
      sleep(8 * HOUR);
    },
  ],
])(
  'once the service has told its time, orders are dated rightly from a clock that %s',
  (_case, error, live) => {
    const device = startDevice(error);
    const { clock, notes } = device;
    live(device);
    device.pass(10 * MINUTE);
    device.sell();
    device.pass(90 * MINUTE);
    device.hear();
    // On a clock an hour fast from the start, the order of 22:10 is noted as 23:10, and this one,
    // after the answer, as 23:40. Both fall in the corrected span up to 00:40, but only the first
    // lies before `knownAt`, 23:40, so only that one moves.
    device.sell();
    device.pass(MINUTE);
    expect(notes.map(([noted]) => Date.parse(clock.asSetNow(noted)))).toEqual(
      notes.map(([, at]) => at),
    );
    // Of an earlier start of the app, whose clock nobody knows.
    expect(clock.asSetNow('2026-12-20T20:00:00.000Z')).toBe('2026-12-20T20:00:00.000Z');
    device.end();
  },
);
