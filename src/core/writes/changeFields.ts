import { hashKey } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { steadyNow } from '@/core/dates/deviceClock';
import { explainIfGone } from '@/core/errors/explainIfGone';
import { mayArriveLate } from '@/core/errors/failedWrite';
import { addToast } from '@/core/notices/addToast';
import { onClearUser } from '@/core/session/clearUserHooks';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { holdsFields } from './holdsFields';
import { sendAgainIfInDoubt } from './inDoubt';
import { keepLooking, STRAGGLER_MS } from './lookLater';
import { takeStep } from './takeStep';

type Fields = Record<string, unknown>;

/** Changes to one record that the service may get to in another order than people made them. */
type Race = {
  /** Those that had no answer. */
  unheard: Fields[];
  /** What was saved since. */
  latest: Fields;
  /** By then all have arrived that ever will. */
  endsAt: number;
};

const races = new Map<string, Race>();
onClearUser(() => races.clear());

const raceAt = (target: string) => {
  const race = races.get(target);
  return race && steadyNow() < race.endsAt ? race : undefined;
};

type Ways<Answer, Row> = {
  /** What the service has there, if the address itself can't be read. */
  read?: () => Promise<Row | undefined>;
  /** What people call the record, if it has no name. */
  nameOf?: (row: Row) => string;
  /** Left out, the fields are patched. */
  send?: (fields: Fields) => Promise<Answer>;
  /** The same for a part of them, if that is another way. */
  sendSome?: (fields: Fields) => Promise<unknown>;
  /** What is there already is refused: instead of sending it again, `read` tells whether it is. */
  isRefusedTwice?: boolean;
};

/** By what the look at a record is known that follows such changes. */
export const lateLook = (address: string) =>
  hashKey(['late change', useCurrentUserStore.getState().activeBranchId, address]);

/**
 * Sets fields of a record, which may be done twice. A slow service can get to an earlier change last: what that one
 * takes back is saved once more, unless a colleague has changed it since.
 */
export async function changeFields<Answer, Row extends object = Answer & object>(
  address: string,
  fields: object,
  {
    read = () => apiClient.get(address).json<Row>(),
    nameOf,
    send = (json) => apiClient.patch(address, { json }).json<Answer>(),
    sendSome = send,
    isRefusedTwice = false,
  }: Ways<Answer, Row> = {},
): Promise<Answer> {
  const target = lateLook(address);
  const sendAll = () => send({ ...fields });
  const isDone = (row: Row) => holdsFields(row, fields);
  function attempt() {
    forgetLatest(target, fields);
    const sent = isRefusedTwice ? takeStep({ send: sendAll, read, isDone }) : sendAll();
    return (sent as Promise<Answer>).catch((error) => {
      if (mayArriveLate(error)) noteUnheard(target, fields);
      throw explainIfGone(error);
    });
  }
  const answer = await (isRefusedTwice ? attempt() : sendAgainIfInDoubt(attempt));
  // Also after its end: a look that began before goes by what people have saved last.
  const race = races.get(target);
  if (!race) return answer;
  Object.assign(race.latest, fields);
  const mayLose = raceAt(target) && race.unheard.some((earlier) => takenBack(earlier, race));
  if (mayLose) {
    keepLooking(target, async () => {
      const row = lateLook(address) === target ? await read() : undefined;
      const current = races.get(target) ?? race;
      const lost = row && takenBack(row, current);
      if (!lost) return;
      const arrived = current.unheard.findIndex((earlier) =>
        takenBack(row, { ...current, unheard: [earlier] }),
      );
      await sendSome(lost);
      // It arrives once. Whoever sets the same afterwards is a colleague.
      current.unheard.splice(arrived, 1);
      void queryClient.invalidateQueries();
      tellOf(target, nameOf?.(row) ?? ('name' in row ? row.name : undefined));
    });
  }
  return answer;
}

function noteUnheard(target: string, fields: object) {
  const race = raceAt(target) ?? { unheard: [], latest: {}, endsAt: 0 };
  race.unheard.push({ ...fields });
  race.endsAt = steadyNow() + STRAGGLER_MS;
  races.set(target, race);
  forgetLatest(target, fields);
}

/** While a change is on its way, or had no answer, nobody knows which value is there. */
function forgetLatest(target: string, fields: object) {
  const latest = races.get(target)?.latest;
  for (const name of Object.keys(fields)) delete latest?.[name];
}

/** What was saved last, of the fields that have an earlier value again. */
function takenBack(row: object, { unheard, latest }: Race): Fields | null {
  const lost = Object.entries(latest).filter(
    ([name, value]) =>
      !holdsFields(row, { [name]: value }) &&
      unheard.some((earlier) => name in earlier && holdsFields(row, { [name]: earlier[name] })),
  );
  return lost.length > 0 ? Object.fromEntries(lost) : null;
}

const tellOf = (target: string, name: unknown) =>
  addToast({
    title: `${name === undefined ? 'Lo que guardaste' : `“${name}”`} había vuelto a lo de antes`,
    description: 'Un cambio anterior llegó tarde. Ya guardamos de nuevo el último.',
    color: 'warning',
    timeout: 0,
    dedupeKey: target,
  });
