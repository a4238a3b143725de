// The widgets that skins of all rooms may place. Whoever shows such skins loads this.
import '../framework/Button.ts';
import '../framework/CommPopBgView.ts';
import '../framework/CommPopTopView.ts';
import '../framework/CommonPopView.ts';
import '../framework/CostLabItemRenderer.ts';
import '../framework/MaxMinWidget.ts';
import './lists/CCScroller.ts';
import './lists/CommonRectRollerView.ts';
import './lists/CScroller.ts';
import './lists/CVerticalLayout.ts';
import './tabs/GameInnerTabPrefab.ts';
import './tabs/TabButton.ts';
import './widgets/CommHSlider.ts';
import './widgets/CommonBoxItem.ts';
import './widgets/CostButton.ts';
import './widgets/HeadPortrait.ts';
import './widgets/ProgressBar.ts';
