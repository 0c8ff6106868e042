import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { createAskedRights } from './askedRights';
import { withoutThose } from './visitor';

type Taking = {
  rights: ReturnType<typeof createAskedRights>;
  /** What is there with all rights. */
  all: ReadonlySet<string>;
  /** Those that open the page. */
  except: readonly PermissionKey[];
  read: () => Promise<Set<string>>;
  /** Opens the page anew, because without a right it was left. */
  reopen: () => Promise<unknown>;
  tell: (right: string, names: Set<string>) => void;
};

const NOTHING: ReadonlySet<string> = new Set();

/**
 * Takes every right that the open page asks for, and tells what goes with it. Where another right is asked for
 * then, it may give the same, so that one is taken, too. Answers the rights without which nothing is left.
 */
export async function takeEachRight({ rights, all, except, read, reopen, tell }: Taking) {
  const closing: PermissionKey[] = [];
  // Some of what was asked for while it opened has no part in what is there now.
  rights.without([]);
  await read();
  const known = rights.asked();

  /** Answers whether anything changes without them. */
  async function take(missing: PermissionKey[], asked: readonly PermissionKey[], told = NOTHING) {
    rights.without(missing);
    const left = await read();
    const lost = withoutThose(all, left);
    // Where nothing is left, another page or sheet has come in front.
    const isClosed = lost.size === all.size;
    const instead = isClosed ? NOTHING : withoutThose(left, all);
    tell(missing.join(' or '), withoutThose(lost, told));
    tell(`no ${missing.join(', no ')}`, withoutThose(instead, told));
    if (isClosed) closing.push(...missing);
    let hasChanged = lost.size + instead.size > 0;
    if (isClosed || missing.length > 2) return hasChanged;
    const others = rights.asked().filter((right) => !asked.includes(right));
    const toldNow = new Set([...told, ...lost, ...instead]);
    for (const other of others) {
      if (await take([...missing, other], [...asked, ...others], toldNow)) hasChanged = true;
    }
    return hasChanged;
  }

  async function giveBack() {
    rights.without([]);
    if (withoutThose(all, await read()).size > 0) await reopen();
  }

  async function changesWithout(some: PermissionKey[]) {
    rights.without(some);
    const left = await read();
    const isSame = left.size === all.size && withoutThose(all, left).size === 0;
    if (isSame && rights.asked().every((right) => known.includes(right))) return false;
    await giveBack();
    return true;
  }

  /** Most rights change nothing here: they are taken together. */
  async function search(some: PermissionKey[], isKnownToChange = false): Promise<boolean> {
    if (some.length === 1) {
      const hasChanged = await take(some, known);
      if (hasChanged) await giveBack();
      return hasChanged;
    }
    if (!isKnownToChange && !(await changesWithout(some))) return false;
    const half = Math.ceil(some.length / 2);
    const isInFirst = await search(some.slice(0, half));
    await search(some.slice(half), !isInFirst);
    return true;
  }

  const searched = known.filter((right) => !except.includes(right));
  if (searched.length > 0) await search(searched);
  return closing;
}
