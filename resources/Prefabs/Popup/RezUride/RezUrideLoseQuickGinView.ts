// Shown after a lost game in Straight mode, where each point costs coins. The layout is the same as in other modes, but
// the data contains the lost coins.
export { default, pictures, skeletons } from './RezUrideLoseView';
