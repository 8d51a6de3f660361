// A lost game against the computer looks the same: the data say what differs.
export { default, pictures, skeletons } from './RezUrideLoseView';
