import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import type { Account, Member, SignIn, State, Tenant } from '../state';
import type { Clock } from './clock';
import type { Rules } from './habits';
import type { Realtime } from './realtime';

export type SignInMode = 'account' | 'legacy';

export type Settings = Rules & {
  signInMode: SignInMode;
  accessTokenSeconds: number;
  /** The app's release, as its update gate asks for it. */
  release: { minSupported: string | null; latest: string | null; downloadUrl: string | null };
};

/** What every flow works on. `state` is replaced when the service is reset. */
export type Service = {
  state: State;
  readonly clock: Clock;
  readonly settings: Settings;
  readonly realtime: Realtime;
};

/** Who acts, in which business and branch. */
export type Actor = {
  member: Member;
  tenant: Tenant;
  /** What the member may do. */
  grants: GrantMap;
  branchId: string | null;
};

/** Who sent a call. */
export type Caller = Actor & {
  account: Account;
  signIn: SignIn;
};

export type Env = {
  Bindings: HttpBindings;
  Variables: { settings: Settings; caller: Caller; account: Account; accountSignIn: SignIn };
};

export type Api = Hono<Env>;
export type Request = Context<Env>;

/** One flow of the service: it adds its routes to the API. */
export type Flow = (api: Api, service: Service) => void;
