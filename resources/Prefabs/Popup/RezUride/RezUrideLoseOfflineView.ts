// Shown after a lost game against the computer. The layout is the same as in other modes, but the data is different.
export { default, pictures, skeletons } from './RezUrideLoseView';
