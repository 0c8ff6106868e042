import type { BusinessSession } from '@/core/session/types';
import { accountApiClient } from './accountClient';

/** A business that an account belongs to. */
export type AccountBusiness = {
  tenantId: string;
  name: string;
  /** What the person is there; the server may send kinds unknown to this app. */
  userType: string;
};

export type AccountProfile = {
  account: {
    /** Missing for some who came with Google. */
    firstName?: string | null;
    lastName?: string | null;
    email: string;
    /** Without a mobile number the account can neither open nor join a business. */
    needsPhone: boolean;
  };
  businesses: AccountBusiness[];
};

/** The answer to a finished sign-in to an account. */
export type AccountSession = AccountProfile & { accessToken: string; refreshToken: string };

/** Comes instead of tokens when the server wants a second factor first. */
export type MfaChallenge = { status: 'mfa_required'; mfaChallengeToken: string; email: string };

export type EmailVerificationRequired = {
  status: 'verification_required';
  email: string;
  verificationToken: string;
};

export type AccountDraft = {
  firstName: string;
  lastName: string;
  phone: string;
  email: string;
  password: string;
};

export type GoogleIdentity = { idToken: string; firstName?: string; lastName?: string };

const addressOf = (email: string) => email.trim().toLowerCase();

const post = <T>(path: string, json?: unknown) =>
  accountApiClient.post(`account/${path}`, { json }).json<T>();

/** The person's own account, from which businesses are entered. */
export const accountApi = {
  register: ({ firstName, lastName, phone, email, password }: AccountDraft) =>
    post<EmailVerificationRequired>('register', {
      firstName: firstName.trim(),
      lastName: lastName.trim(),
      phone: phone.trim(),
      email: addressOf(email),
      password,
    }),

  verifyEmail: (email: string, code: string, verificationToken: string) =>
    post<AccountSession | MfaChallenge>('verify-email', {
      email: addressOf(email),
      code: code.replace(/\D/g, ''),
      verificationToken,
    }),

  async resendCode(email: string): Promise<void> {
    await accountApiClient.post('account/resend-code', { json: { email: addressOf(email) } });
  },

  login: (email: string, password: string) =>
    post<AccountSession | MfaChallenge | EmailVerificationRequired>('login', {
      email: addressOf(email),
      password,
    }),

  google: (identity: GoogleIdentity) => post<AccountSession | MfaChallenge>('google', identity),

  verifyMfa: (mfaChallengeToken: string, code: string) =>
    post<AccountSession>('mfa/verify', {
      mfaChallengeToken,
      code: code.replace(/[^A-Za-z0-9]/g, ''),
    }),

  async logout(): Promise<void> {
    await accountApiClient.post('account/logout');
  },

  me: (signal?: AbortSignal) =>
    accountApiClient.get('account/me', { signal }).json<AccountProfile>(),

  updateMe: (changes: { phone?: string }) =>
    accountApiClient.patch('account/me', { json: changes }).json<AccountProfile>(),

  createBusiness: (name: string) => post<BusinessSession>('businesses', { name: name.trim() }),

  join: (code: string) =>
    post<BusinessSession>('join', { code: code.replace(/\s/g, '').toUpperCase() }),

  acceptInvitation: (token: string) => post<BusinessSession>('join', { token: token.trim() }),

  enter: (tenantId: string) => post<BusinessSession | MfaChallenge>('enter', { tenantId }),
};

export const isVerificationRequired = (answer: object): answer is EmailVerificationRequired =>
  'status' in answer && answer.status === 'verification_required';

/** For every answer that either finishes a step or asks for a second factor. */
export const isMfaRequired = (answer: object): answer is MfaChallenge =>
  'status' in answer && answer.status === 'mfa_required';
