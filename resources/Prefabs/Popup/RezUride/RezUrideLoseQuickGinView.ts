// Shown after a lost game in the mode Straight, where each point costs coins. The layout is the same, but the data
// contains the lost coins.
export { default, pictures, skeletons } from './RezUrideLoseView';
