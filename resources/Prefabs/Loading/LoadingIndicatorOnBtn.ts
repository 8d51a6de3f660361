import { make } from '#engine/node';
import { prefab } from '#engine/prefab';
import { Radial } from '#engine/radial';
import { LoadingIndicator } from '#framework/ui/loading';

export default prefab(LoadingIndicator, (view) => {
  const arc = make(Radial);
  arc.look = { radius: 15, width: 5 };
  arc.share = 0.75;
  view.arc = arc.node;
  return view.arc;
});
