/*
 * Starts the demo server from the command line and prints its address with the sample people who
 * can sign in. The options are checked before startDemo runs, and a failure in main ends the
 * process with code 1.
 */
import { parseArgs } from 'node:util';
import { isHabits } from './engine/habits';
import { SAMPLE_CODE } from './flows/credentials';
import { SAMPLE_PASSWORD, SAMPLE_PEOPLE } from './seed/people';
import { SITUATIONS, type Situation } from './seed/situations';
import { startDemo } from './startDemo';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4100' },
    'exact-port': { type: 'boolean' },
    host: { type: 'string' },
    situation: { type: 'string', default: 'open-till' },
    habits: { type: 'string', default: 'usual' },
    web: { type: 'string' },
  },
});

/**
 * Narrows the plain string of the command line to the type that startDemo asks for.
 */
const isSituation = (name: string): name is Situation => name in SITUATIONS;

async function main() {
  const { situation, habits } = values;
  if (!isSituation(situation)) {
    throw new Error(`Unknown situation "${situation}": ${Object.keys(SITUATIONS).join(', ')}`);
  }
  if (!isHabits(habits)) throw new Error(`Unknown habits "${habits}": usual, other`);
  const wanted = Number(values.port);
  const demo = await startDemo({
    port: wanted,
    exactPort: values['exact-port'],
    host: values.host,
    situation,
    habits,
    webRoot: values.web,
  });
  // The port in use may differ from the one asked for: with 4100 wanted and 4101 given, this says
  // so.
  if (wanted && demo.port !== wanted) {
    console.log(`Port ${wanted} is taken, so this one uses ${demo.port}.`);
  }
  console.log(`\n  ${demo.url}\n\n${describePeople()}\n`);
  // The process ends only once the demo has closed. Each listener works once, so a second Ctrl+C
  // stops a close that hangs.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void demo.close().then(() => process.exit(0)));
  }
}

function describePeople(): string {
  // The longest email sets the column: if it has 20 characters, one of 15 gets 5 spaces more.
  const width = Math.max(...SAMPLE_PEOPLE.map(({ email }) => email.length));
  const rows = SAMPLE_PEOPLE.map(({ email, about, places }) => {
    // Somebody with PINs in several places is shown with the first one only.
    const pin = places.find((place) => place.pin)?.pin;
    return `  ${email.padEnd(width)}  ${about}${pin ? ` · PIN ${pin}` : ''}`;
  });
  return [`  Contraseña de todos: ${SAMPLE_PASSWORD} · código: ${SAMPLE_CODE}`, ...rows].join('\n');
}

main().catch((error: unknown) => {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
});
