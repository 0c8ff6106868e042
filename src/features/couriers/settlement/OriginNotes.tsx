import { Fragment } from 'react';
import { useSessionOwners } from '@/domain/till/sessionOwnerLabel';
import { Callout } from '@/ui';
import { type CashOrigin, handedOverTexts, originTexts } from './cashOrigins';

type OriginNotesProps = {
  origins: readonly CashOrigin[];
  hasOpenTill: boolean;
  /** For an account that closed without anybody hearing of it. */
  onEnter?: () => void;
};

/** To which till the money belongs, where that isn't the one that receives it. */
export function OriginNotes({ origins, hasOpenTill, onEnter }: OriginNotesProps) {
  const ownerOf = useSessionOwners(origins.length > 0);
  return origins.map((origin) => {
    const { id, userId, openedBy, status } = origin.till;
    const owner = ownerOf(userId ?? openedBy);
    const canEnter = onEnter && hasOpenTill && status === 'CLOSED';
    return (
      <Fragment key={id}>
        {origin.cash > 0 ? (
          <Callout
            variant="warning"
            {...originTexts(origin, owner, hasOpenTill)}
            action={canEnter ? { label: 'Registrar ingreso', onPress: onEnter } : undefined}
          />
        ) : null}
        {origin.handedOver > 0 ? (
          <Callout variant="warning" {...handedOverTexts(origin, owner)} />
        ) : null}
      </Fragment>
    );
  });
}
