import { prefab } from '#engine/prefab';
import { sideTabs } from '#framework/pieces/fullScreen';
import { RezUrideProfileView } from '#social/profile/RezUrideProfileView';
import { fairground } from '#resources/Scenes/Login/fairground';
import { lobbyView } from '#resources/Scenes/RezUrideLobby/lobbyView';
import { collectionPage } from './profile/collectionPage';
import { customizePage } from './profile/customizePage';
import { infoPage } from './profile/infoPage';

export const pictures = ['lobby', 'avatars', 'icons', 'prizes', 'emblems'];

const TABS = [
  { name: 'INFO', icon: 'avatar/1' },
  { name: 'CUSTOMIZE', icon: 'icon/artist-palette' },
  { name: 'COLLECTION', icon: 'icon/books' },
];

export default prefab(RezUrideProfileView, (view) => {
  view.info = infoPage();
  view.customize = customizePage();
  view.pages = [view.info.node, view.customize.node, collectionPage()];
  view.tabs = sideTabs(TABS, (index) => view.modeToggleClicked(index));
  const layout = lobbyView(view, {
    title: 'PROFILE',
    side: view.tabs,
    page: [...view.pages],
    shade: 90,
    backdrop: fairground(),
  });
  view.fadeBg!.add(view.customize.tablePreview);
  return layout;
});
