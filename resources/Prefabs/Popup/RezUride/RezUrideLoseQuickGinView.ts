// Where every point is paid: the coins lost, which come with the data, take the place of the balance.
export { default, pictures, skeletons } from './RezUrideLoseView';
