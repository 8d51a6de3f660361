// A lost game against the computer has the same layout. Only the data passed to the view is different.
export { default, pictures, skeletons } from './RezUrideLoseView';
