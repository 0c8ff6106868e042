import type { HttpBindings } from '@hono/node-server';
import type { Context, Hono } from 'hono';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import type { Account, Member, SignIn, State, Tenant } from '../state';
import type { Clock } from './clock';
import type { Realtime } from './realtime';

export type SignInMode = 'account' | 'legacy';

export type Settings = {
  signInMode: SignInMode;
  accessTokenSeconds: number;
  /** A 409 for a repeated sale or payment carries the id of the first one. */
  conflictsNameTheRecord: boolean;
  /** A repeated sale is judged like any other, and told to be one only where nothing speaks against it. */
  judgesRepeatedOrders: boolean;
  /** A repeated payment that is complete is refused as one that is not pending any more. */
  repeatedPaymentsAreNotPending: boolean;
  /** The list of an order's payments tells how the devices call them. */
  paymentsNameTheirOfflineId: boolean;
  /** A new product comes with a first variant, named "Estándar". */
  createsFirstVariant: boolean;
  /** The tax service refuses every document. */
  rejectsTaxDocuments: boolean;
  /** What the owner of a custom domain has to add to its DNS is there. */
  dnsRecordsExist: boolean;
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
  Variables: { caller: Caller; account: Account; accountSignIn: SignIn };
};

export type Api = Hono<Env>;
export type Request = Context<Env>;

/** One flow of the service: it adds its routes to the API. */
export type Flow = (api: Api, service: Service) => void;
