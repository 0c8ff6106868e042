import { createContext, useContext, useEffect, useState } from 'react';
import { useOneAtATime } from '../timing/useOneAtATime';

type Part = {
  isChanged: boolean;
  /** Answers whether it is saved; a failure has been told. */
  save: () => Promise<boolean>;
};

const Parts = createContext<Set<Part> | null>(null);

/** Stands around what a sheet shows of records that belong to its own. */
export const SheetParts = Parts.Provider;

/** Lets the one button of a sheet save all that was typed in it, also into records that belong to its own. */
export function useSheetParts() {
  const [parts] = useState(() => new Set<Part>());
  const { run, isRunning } = useOneAtATime();

  async function saveAll() {
    let isSaved = true;
    for (const part of [...parts]) {
      if (part.isChanged && !(await part.save())) isSaved = false;
    }
    return isSaved;
  }

  return {
    parts,
    isSaving: isRunning,
    /** Goes on with the sheet's own record when nothing of the rest was refused. */
    saveThen: (goOn: () => void) =>
      run(async () => {
        if (await saveAll()) goOn();
      }),
  };
}

export function useSheetPart({ isChanged, save }: Part) {
  const parts = useContext(Parts);
  useEffect(() => {
    const part = { isChanged, save };
    parts?.add(part);
    return () => void parts?.delete(part);
  });
}
