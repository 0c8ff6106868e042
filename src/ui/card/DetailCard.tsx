import { Children, Fragment, isValidElement, type ReactNode } from 'react';
import { Card } from './Card';
import { RowSeparator } from './RowSeparator';

/** Its rows with a line between them; absent rows leave no line behind. */
export function DetailCard({ children }: { children?: ReactNode }) {
  return (
    <Card style={{ paddingVertical: 4 }}>
      {Children.toArray(children).map((row, index) => (
        <Fragment key={isValidElement(row) ? row.key : index}>
          {index > 0 && <RowSeparator inset={0} />}
          {row}
        </Fragment>
      ))}
    </Card>
  );
}
