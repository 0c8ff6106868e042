/** Stands for every icon where nothing is drawn. */
export default () => null;
