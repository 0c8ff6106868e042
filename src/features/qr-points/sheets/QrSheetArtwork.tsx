import type { Ref } from 'react';
import Svg, { G, Rect } from 'react-native-svg';
import { QrSheetCell } from './components/QrSheetCell';
import { PX_PER_PT, SheetText } from './components/SheetText';
import { cellOrigin, mobileSheetGeometry } from './qrSheetGeometry';
import { inkOf, type QrSheetLayout } from './qrSheetLayout';
import { type QrSheetItem, qrSheetTitle } from './qrSheetPages';

const TITLE_SIZE = 14 * PX_PER_PT;
/** Of a bold letter, as a part of the font's size. */
const LETTER_WIDTH = 0.62;

type QrSheetArtworkProps = {
  /** Of this page. */
  items: readonly QrSheetItem[];
  page: number;
  pageCount: number;
  width: number;
  layout: QrSheetLayout;
  ref?: Ref<Svg>;
};

/** A page in pixels at 300 dpi, whatever the size at which it is shown. */
export function QrSheetArtwork(props: QrSheetArtworkProps) {
  const { items, page, pageCount, width, layout, ref } = props;
  const geometry = mobileSheetGeometry(layout);
  const { margin, header } = geometry;
  // In whole pixels, as the picture: else a line at an edge would stay blank.
  const pageWidth = Math.round(geometry.pageSize.width);
  const pageHeight = Math.round(geometry.pageSize.height);
  const title = qrSheetTitle(layout.title.trim(), page, pageCount);
  const roomPerLetter = (pageWidth - 2 * margin) / title.length;
  return (
    <Svg
      ref={ref}
      width={width}
      height={(width * pageHeight) / pageWidth}
      viewBox={`0 0 ${pageWidth} ${pageHeight}`}
    >
      <Rect width={pageWidth} height={pageHeight} fill={inkOf(layout, 'background')} />
      {header > 0 ? (
        <SheetText
          x={pageWidth / 2}
          y={margin + header * 0.7}
          fontSize={Math.min(TITLE_SIZE, roomPerLetter / LETTER_WIDTH)}
          fontWeight={700}
          fill={inkOf(layout, 'foreground')}
        >
          {title}
        </SheetText>
      ) : null}
      {items.map((item, index) => (
        <G key={item.id} {...cellOrigin(geometry, index, items.length)}>
          <QrSheetCell item={item} layout={layout} geometry={geometry} />
        </G>
      ))}
    </Svg>
  );
}
