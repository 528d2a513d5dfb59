using static Client.ClientUtils;

namespace Client;

/// <summary>A question about a talent page, and what to do if the player agrees to pay for it.</summary>
public sealed record TalentChangeData(string context, Action confirmCall)
{
    public Action confirmCall { get; } = Tap.Current.Keep(confirmCall);

    public static ItemDefine Item => Data.Get<ItemDefine>(Data.Config.talentResetItemID);

    /// <summary>Null while the bag holds the item.</summary>
    public static long? GemPrice => Proxy<BagProxy>().GetItemNum(Item.item_id) > 0 ? null : Item.price_gem;
}

/// <summary>Asks before a talent page is reset or put to use, and names the price: the item, or else gems.</summary>
public sealed class UI_Win_TalentChangeAlertMediator(SceneObject go) : WindowMediator<UI_Win_TalentChangeAlertView>(go)
{
    private const int GemItem = 101090010;
    private const int OneItemText = 128021, OwnedText = 760024, BuyAndUseText = 300097, ConfirmText = 730038;

    public override void WinClose() => Notify(CmdConstant.SetTalentPanelDrag, true);

    protected override void BindUIData()
    {
        Notify(CmdConstant.SetTalentPanelDrag, false);
        var (item, gems) = (TalentChangeData.Item, TalentChangeData.GemPrice);
        var held = gems == null ? Proxy<BagProxy>().GetItemNum(item.item_id) : Proxy<PlayerProxy>().GetAllGemNum(0);
        view.m_lbl_text_LanguageText.text = OpenData<TalentChangeData>().context;
        view.m_lbl_have_LanguageText.Set(OwnedText, FormatComma(held));
        view.m_btn_sure.m_lbl_Text_LanguageText.Set(gems == null ? ConfirmText : BuyAndUseText);
        view.m_btn_sure.SetIcon((gems == null ? item : Data.Get<ItemDefine>(GemItem)).icon);
        view.m_btn_sure.SetNum(gems is { } price ? FormatComma(price) : Text(OneItemText));
        view.m_btn_sure.m_lbl_line2_LanguageText.Color = gems > held ? Color.Red : Color.White;
    }

    protected override void BindUIEvent()
    {
        view.m_img_bg.setCloseHandle(Close);
        view.m_btn_cancel.OnClick(Close);
        view.m_btn_sure.OnOrder(() =>
        {
            view.m_btn_sure.RemoveAllClickEvent();

            // It may ask anew, in this window.
            var confirm = OpenData<TalentChangeData>().confirmCall;
            Close();
            confirm();
        });
    }
}
