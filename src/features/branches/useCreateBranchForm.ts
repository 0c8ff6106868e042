/*
 * Holds the form for a new branch and creates it on submit. The trimmed name decides whether
 * submitting is possible; the optional texts are sent only where something was entered. Once the
 * branch exists, the session changes to it and the set-up screen replaces this one.
 */
import { router } from 'expo-router';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { changeBranch } from '@/core/session/changeBranch';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateBranch, useMyWorkspaces } from '@/domain/branches/branchQueries';
import { DEFAULT_TIME_ZONE } from '@/domain/branches/timeZones';

const NAME_MIN = 2;

const EMPTY_FORM = {
  name: '',
  address: '',
  city: '',
  phone: '',
  timeZone: DEFAULT_TIME_ZONE as string,
};

export function useCreateBranchForm() {
  const { data: workspaces } = useMyWorkspaces();
  const create = useCreateBranch();
  const { fields, change } = useRecordForm(EMPTY_FORM);
  const { failure, send, isRunning } = useSheetWrites();
  const name = fields.name.trim();
  const canSubmit = name.length >= NAME_MIN;

  const createBranch = () =>
    create.mutateAsync({
      name,
      ...withoutEmpty({ address: fields.address, city: fields.city, phone: fields.phone }),
      timeZone: fields.timeZone,
      country: 'CL',
    });

  return {
    fields,
    change,
    isFirstBranch: !workspaces?.items.length,
    canSubmit,
    isCreating: isRunning,
    failure,
    // Checks the name again, so a call that does not come through a disabled button sends nothing
    // either.
    submit() {
      if (!canSubmit) return;
      void send(createBranch, {
        failedText: 'No se pudo crear la sucursal',
        goOn({ id }) {
          // It is the active one at once; its data arrives while the set-up opens.
          void changeBranch(id);
          // Replaces instead of pushing, so going back does not return to a filled form that would
          // create the branch twice.
          router.replace({
            pathname: '/(app)/onboarding/branch-setup',
            params: { branchId: id, first: '1' },
          });
        },
      });
    },
  };
}

/**
 * Drops blank texts: an address of spaces, the city "Talca" and no phone leave only the city,
 * trimmed.
 */
const withoutEmpty = (texts: Record<'address' | 'city' | 'phone', string>) =>
  Object.fromEntries(
    Object.entries(texts)
      .map(([key, text]) => [key, text.trim()] as const)
      .filter(([, text]) => text),
  );
