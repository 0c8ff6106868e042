import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { createAskedRights } from './askedRights';
import { withoutThose } from './visitor';

type Taking = {
  rights: ReturnType<typeof createAskedRights>;
  /** What is there with all rights. */
  all: ReadonlySet<string>;
  read: () => Promise<Set<string>>;
  /** Opens the page anew, because without a right it was left. */
  reopen: () => Promise<unknown>;
  tell: (right: string, names: Set<string>) => void;
};

const NOTHING: ReadonlySet<string> = new Set();

/**
 * Takes every right that the open page asks for, one after the other, and tells what goes with it. Where
 * another right is asked for then, it may give the same, so that one is taken, too.
 */
export async function takeEachRight({ rights, all, read, reopen, tell }: Taking) {
  async function take(missing: PermissionKey[], known: PermissionKey[], told = NOTHING) {
    rights.without(missing);
    const left = await read();
    const lost = withoutThose(all, left);
    // Where nothing is left, another page or sheet has come in front.
    const instead = lost.size < all.size ? withoutThose(left, all) : NOTHING;
    tell(missing.join(' or '), withoutThose(lost, told));
    tell(`no ${missing.join(', no ')}`, withoutThose(instead, told));
    const others = rights.asked().filter((right) => !known.includes(right));
    let hasChanged = lost.size + instead.size > 0;
    if (lost.size === all.size || missing.length > 2) return hasChanged;
    const toldNow = new Set([...told, ...lost, ...instead]);
    for (const other of others) {
      if (await take([...missing, other], [...known, ...others], toldNow)) hasChanged = true;
    }
    return hasChanged;
  }

  const asked = rights.asked();
  for (const right of asked) {
    if (!(await take([right], asked))) continue;
    rights.without([]);
    if (withoutThose(all, await read()).size > 0) await reopen();
  }
}
