/*
 * Creates the people who can sign in to the demo, with an account each and one membership for
 * every business they belong to. A person's places describe the memberships and their special
 * fields change the account itself. addPeople sets up the roles of all three tenants first, then
 * stores accounts, members and their roles in that order, since each step uses the id or row of
 * the one before. An open invitation covers the person who has no business yet.
 */
import { idOf } from '../engine/ids';
import { recordRole } from '../flows/teamAccess';
import { type Account, type Member, put, type State } from '../state';
import { BRANCHES, CAFE, PLATFORM, RESTAURANT } from './businesses';
import { addRoles, roleId } from './roles';

/**
 * Shared by all sample accounts, unless a person's special fields give another.
 */
export const SAMPLE_PASSWORD = 'Boldo2026';

/**
 * One membership. The same person may hold several, with a different role, PIN and second factor
 * in each.
 */
type Place = {
  tenantId: string;
  /**
   * Null makes a member without a role, as for the person who has no permissions yet.
   */
  roleName: string | null;
  /**
   * Left out for owners and the platform, and stored as null, which means no tie to particular
   * branches.
   */
  branchIds?: string[];
  pin?: string;
  /**
   * Asks for the second factor in this one business. The account has a flag of its own, set
   * through `special`.
   */
  secondFactor?: boolean;
};

export type SamplePerson = {
  email: string;
  firstName: string;
  lastName: string;
  /** What the list of accounts says of them. */
  about: string;
  /**
   * May be empty: the account then exists without belonging to any business.
   */
  places: Place[];
  /**
   * Replaces defaults of the account, such as a lock until 2099 or an unverified email.
   */
  special?: Partial<Account>;
};

const owner = (tenantId: string, pin?: string): Place => ({
  tenantId,
  roleName: 'Dueño',
  pin,
});
/**
 * Used by several people, and memberOf passes its branchIds array on as it is, so don't change it
 * in place.
 */
const waiter: Place = {
  tenantId: RESTAURANT,
  roleName: 'Garzón',
  branchIds: [BRANCHES.center],
};

/**
 * The emails are keys for the ids of accounts and members, so changing one changes those ids as
 * well.
 */
export const SAMPLE_PEOPLE: SamplePerson[] = [
  {
    email: 'duena@boldo.test',
    firstName: 'Camila',
    lastName: 'Rojas',
    about: 'dueña: puede todo, en las dos sucursales',
    places: [owner(RESTAURANT, '2468')],
  },
  {
    email: 'caja@boldo.test',
    firstName: 'Matías',
    lastName: 'Soto',
    about: 'caja del Centro: vende, cobra, abre y cierra su caja',
    places: [
      {
        tenantId: RESTAURANT,
        roleName: 'Caja',
        branchIds: [BRANCHES.center],
        pin: '1357',
      },
    ],
  },
  {
    email: 'garzon@boldo.test',
    firstName: 'Javiera',
    lastName: 'Muñoz',
    about: 'garzona del Centro: toma pedidos y atiende mesas',
    places: [waiter],
  },
  {
    email: 'cocina@boldo.test',
    firstName: 'Ignacio',
    lastName: 'Paredes',
    about: 'cocina del Centro: ve y marca los pedidos',
    places: [
      {
        tenantId: RESTAURANT,
        roleName: 'Cocina',
        branchIds: [BRANCHES.center],
      },
    ],
  },
  {
    email: 'nuevo@boldo.test',
    firstName: 'Benjamín',
    lastName: 'Araya',
    about: 'sin permisos todavía',
    places: [
      {
        tenantId: RESTAURANT,
        roleName: null,
        branchIds: [BRANCHES.center],
      },
    ],
  },
  {
    email: 'socia@boldo.test',
    firstName: 'Antonia',
    lastName: 'Vergara',
    about: 'dueña de dos negocios; el café pide un segundo factor',
    places: [owner(RESTAURANT), { ...owner(CAFE), secondFactor: true }],
  },
  {
    email: 'duena@aliwen.test',
    firstName: 'Gabriela',
    lastName: 'Huenchumil',
    about: 'dueña del café, el otro negocio',
    places: [owner(CAFE)],
  },
  {
    email: 'mfa@boldo.test',
    firstName: 'Tomás',
    lastName: 'Fuentes',
    about: 'garzón con segundo factor',
    places: [waiter],
    special: { secondFactor: true },
  },
  {
    email: 'pendiente@boldo.test',
    firstName: 'Catalina',
    lastName: 'Díaz',
    about: 'correo sin verificar',
    places: [waiter],
    special: { emailVerified: false },
  },
  {
    email: 'invitada@boldo.test',
    firstName: 'Fernanda',
    lastName: 'Lagos',
    about: 'sin negocio todavía; se une con el código GARZON26',
    places: [],
  },
  {
    email: 'bloqueada@boldo.test',
    firstName: 'Rodrigo',
    lastName: 'Pino',
    about: 'bloqueada por intentos fallidos',
    places: [waiter],
    special: { lockedUntil: '2099-01-01T00:00:00.000Z' },
  },
  {
    email: 'plataforma@kova.test',
    firstName: 'Paula',
    lastName: 'Ríos',
    about: 'administra la plataforma, no un negocio',
    places: [
      {
        tenantId: PLATFORM,
        roleName: 'Plataforma',
      },
    ],
    special: { platformAdmin: true },
  },
  {
    email: 'encargada@boldo.test',
    firstName: 'Daniela',
    lastName: 'Cárcamo',
    about: 'encargada del Centro: autoriza anulaciones, reembolsos y descuentos',
    places: [
      {
        tenantId: RESTAURANT,
        roleName: 'Encargado',
        branchIds: [BRANCHES.center],
        pin: '8642',
      },
    ],
  },
];

/**
 * The tenant is part of the id because one account can be a member of two businesses, as the owner
 * of the restaurant and the café is. Without it both memberships would get the same id.
 */
export const memberId = (email: string, tenantId: string = RESTAURANT): string =>
  idOf(`member ${email} ${tenantId}`);

/**
 * Turns a place into a row, with null or false for what it leaves out. The user type is a
 * placeholder that recordRole is expected to settle.
 */
function memberOf(person: SamplePerson, place: Place, accountId: string): Member {
  return {
    id: memberId(person.email, place.tenantId),
    tenantId: place.tenantId,
    accountId,
    // Until a role tells.
    userType: 'WAITER',
    branchIds: place.branchIds ?? null,
    isActive: true,
    secondFactor: place.secondFactor ?? false,
    pin: place.pin ?? null,
    createdAt: '2025-03-03T12:00:00.000Z',
  };
}

export function addPeople(state: State, people: SamplePerson[] = SAMPLE_PEOPLE): void {
  // All three tenants get their roles before the first person, because someone may belong to more
  // than one.
  for (const tenantId of [RESTAURANT, CAFE, PLATFORM]) addRoles(state, tenantId);
  for (const person of people) {
    // The phone number grows with the accounts already stored: the first on an empty state ends in
    // 5600, the next in 5601. Special fields come last and win over the defaults.
    const account = put(state.accounts, {
      id: idOf(`account ${person.email}`),
      email: person.email,
      password: SAMPLE_PASSWORD,
      firstName: person.firstName,
      lastName: person.lastName,
      phone: `+5691234${String(5600 + state.accounts.size)}`,
      emailVerified: true,
      secondFactor: false,
      platformAdmin: false,
      failedAttempts: 0,
      lockedUntil: null,
      ...person.special,
    });
    for (const place of person.places) {
      // The member is stored first, and recordRole then works on the stored row.
      recordRole(state, put(state.members, memberOf(person, place, account.id)), place.roleName);
    }
  }
}

/**
 * The short code is also written in the description of the person without a business, so change
 * both together.
 */
const SAMPLE_INVITATION = { token: 'invitacion-garzona', shortCode: 'GARZON26' };

/** Good for the person without a business, and by its short code for anybody. */
export function addInvitations(state: State): void {
  // With no email set, the invitation isn't bound to one address. Accepted and revoked are null,
  // so it starts out open, for a waiter at the Centro branch.
  put(state.invitations, {
    id: idOf('invitation waiter'),
    tenantId: RESTAURANT,
    ...SAMPLE_INVITATION,
    email: null,
    roleId: roleId('Garzón'),
    branchId: BRANCHES.center,
    expiresAt: '2099-01-01T00:00:00.000Z',
    acceptedAt: null,
    revokedAt: null,
  });
}
