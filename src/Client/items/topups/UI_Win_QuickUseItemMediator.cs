namespace Client;

/// <summary>After a map has cleared some fog, offers to use another. Opened with the item's id.</summary>
public sealed class UI_Win_QuickUseItemMediator(SceneObject go) : WindowMediator<UI_Win_QuickUseItemView>(go)
{
    protected override void BindUIData()
    {
        var item = Data.Get<ItemDefine>(OpenData<int>());
        view.m_UI_Model_Item.Refresh(item, Proxy<BagProxy>().GetItemNum(item.item_id));
        view.m_lbl_name_LanguageText.text = ItemTips.NameOf(item);
    }

    protected override void BindUIEvent()
    {
        view.m_btn_close_GameButton.OnClick(Close);
        view.m_btn_use.OnOrder(() =>
        {
            UI.s_openFogShow.Show(OpenData<int>());
            Close();
        });
    }
}
