import type { MfaChallenge } from '@/core/api/accountApi';
import { MfaChallengeForm } from './second-factor/MfaChallengeForm';
import type { useAccountEntry } from './useAccountEntry';

type EntryChallengeProps = {
  entry: ReturnType<typeof useAccountEntry>;
  challenge: MfaChallenge;
};

/** Asks for the second factor on which the way from an account into a business waits. */
export const EntryChallenge = ({ entry, challenge }: EntryChallengeProps) => (
  <MfaChallengeForm
    mfaChallengeToken={challenge.mfaChallengeToken}
    email={challenge.email}
    submitCode={entry.mfaSubmit}
    onCancel={entry.clearMfa}
  />
);
