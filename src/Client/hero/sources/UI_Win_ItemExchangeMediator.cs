using Protomsg;
using static Client.ClientUtils;

namespace Client;

/// <summary>The hero whose crests are wanted.</summary>
public sealed record ItemExchangeViewData(HeroProxy.Hero Hero);

/// <summary>Turns blank crests into a hero's own, one for one, towards the price of the next skill.</summary>
public sealed class UI_Win_ItemExchangeMediator(SceneObject go) : WindowMediator<UI_Win_ItemExchangeView>(go)
{
    private const int HeldText = 145056, HeldAndChosenText = 166030, LackingText = 166028, TooManyText = 166029;

    private HeroProxy.Hero m_hero = null!;
    private long m_curExchangeCount;

    private long Blanks => Proxy<BagProxy>().GetItemNum(m_hero.config.exchange);

    /// <summary>Below 0 if the choice goes beyond the price.</summary>
    private long Lacking => m_hero.GetSkillLevelUpCostItemNum() - m_hero.itemCount - m_curExchangeCount;

    private long QuickCount => Math.Min(Lacking, Blanks - m_curExchangeCount);

    protected override void Listen() => On(CmdConstant.ItemInfoChange, () =>
    {
        if (!IsWaiting)
            Choose(m_curExchangeCount);
    });

    protected override void InitData()
    {
        m_hero = OpenData<ItemExchangeViewData>().Hero;
        RefreshUI();
    }

    protected override void BindUIEvent()
    {
        view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);
        view.m_btn_add_GameButton.OnClick(() => Choose(m_curExchangeCount + 1));
        view.m_btn_substract_GameButton.OnClick(() => Choose(m_curExchangeCount - 1));
        view.m_btn_quick_GameButton.OnClick(() => Choose(m_curExchangeCount + QuickCount));
        view.m_btn_sure.OnOrder(OnClickedOK);
        OneOf([view.m_btn_sure.gameObject], m_hero.config.hero_id);
    }

    private void Choose(long count)
    {
        m_curExchangeCount = Math.Clamp(count, 0, Blanks);
        RefreshUI();
    }

    private void RefreshUI()
    {
        if (m_hero.itemConfig is not { } crest)
            return;

        var name = ItemTips.NameOf(crest);
        var (held, chosen, price) = (m_hero.itemCount, m_curExchangeCount, m_hero.GetSkillLevelUpCostItemNum());
        view.m_UI_herolvup_item.Refresh(crest);
        view.m_lbl_name_LanguageText.text = chosen == 0
            ? Text(HeldText, name, FormatComma(held), FormatComma(price))
            : Text(HeldAndChosenText, name, FormatComma(held), FormatComma(chosen), FormatComma(price));
        view.m_pb_rogressBar_GameSlider.Value = Lacking <= 0 ? 1 : (double)(held + chosen) / price;
        view.m_lbl_mes_LanguageText.text = Lacking < 0 ? Text(TooManyText) : Text(LackingText, Lacking);
        view.m_UI_Model_Item1.Refresh(crest, FormatComma(held + chosen));
        view.m_lbl_item_name1_LanguageText.text = name;
        if (Data.Find<ItemDefine>(m_hero.config.exchange) is { } blank)
            RefreshExchangeUI(blank);
    }

    private void RefreshExchangeUI(ItemDefine blank)
    {
        view.m_UI_Model_Item2.Refresh(blank, FormatComma(Blanks - m_curExchangeCount));
        view.m_lbl_item_name2_LanguageText.text = ItemTips.NameOf(blank);
        view.m_btn_quick_GameButton.SetVisible(QuickCount > 0);
        view.m_lbl_quick_num_LanguageText.text = $"+{FormatComma(QuickCount)}";
        view.m_lbl_changeNum_LanguageText.text = FormatComma(m_curExchangeCount);
        view.m_img_add_gray_PolygonImage.SetVisible(m_curExchangeCount >= Blanks);
        view.m_img_substract_gray_PolygonImage.SetVisible(m_curExchangeCount == 0);
        view.m_btn_sure.Enable(m_curExchangeCount > 0);
    }

    private void OnClickedOK()
    {
        var request = new MsgCL2GSExchangeHeroDebrisRequest
        {
            HeroId = (uint)m_hero.config.hero_id, Exchange = (uint)m_hero.config.exchange, ExchangeCount = (uint)m_curExchangeCount,
        };
        Request<MsgGS2CLExchangeHeroDebrisReply>(request, reply =>
        {
            if (reply.ErrorCode != 0)
                return;

            Choose(0);
            Notify(CmdConstant.SkillUpSourceRefresh);
        });
    }
}
