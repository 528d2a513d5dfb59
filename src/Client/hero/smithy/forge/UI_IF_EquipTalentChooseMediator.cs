/*
 * Offers talents for a recipe and orders the piece with the chosen one. Two panels take turns: a
 * talent button calls Choose, which stores the id and opens the preview, and the back button
 * returns to the choice. The sure button sends the stored id to BagProxy.MakeEquipment and closes
 * the window.
 */
namespace Client;

/// <summary>Asks with which talent a piece is to be forged, and shows what that gives and to whom.</summary>
public sealed class UI_IF_EquipTalentChooseMediator(SceneObject go) : WindowMediator<UI_IF_EquipTalentChooseView>(go)
{
    private const int MostTalents = 5;

    /// <summary>
    /// Keeps its value when the player goes back, until another talent is chosen.
    /// </summary>
    private int m_selectTalent;

    protected override void InitData()
    {
        if (view.data is not ForgeEquipItemInfo entry)
        {
            Log.Warning("铁匠铺====天赋选择错误,当前锻造装备为空！！！");
            Close();
            return;
        }

        var talents = Data.Config.equipTalent;
        // Seven configured talents would show the first five, and three would show three.
        view.m_UI_Item_EquipTalent.Repeat(Math.Min(talents.Count, MostTalents), (button, i) => button.SetInfo(talents[i], true, Choose));
        view.m_UI_Model_Equip.Show(entry.EquipID);
        view.m_UI_Model_EquipAtt.ShowAll(entry.Recipe, Data.Config.equipTalentPromote);
        view.m_btn_back.OnClick(() => ShowPreview(false));
        view.m_btn_sure.OnClick(() => Confirm(entry));
        view.m_UI_Model_Window_Type5.m_btn_close_GameButton.OnClick(Close);
    }

    private void Choose(int talentId)
    {
        m_selectTalent = talentId;
        ShowPreview(true);
        view.m_pl_preview.SetInfo(talentId, clickable: false);
        // Heroes whose listDisplay is 1 are left out. The result is made a list because Repeat
        // needs its count and reads it by index.
        var heroes = Data.All<HeroDefine>().Where(hero => hero.listDisplay != 1 && EquipLooks.Suits(hero, talentId)).ToList();
        view.m_UI_Model_CaptainHead.Repeat(heroes.Count, (head, i) => head.SetHero(heroes[i].hero_id));
        view.m_lbl_talentTip_LanguageText.text = EquipLooks.TalentEffect(Data.Get<HeroTalentTypeDefine>(talentId));
    }

    private void ShowPreview(bool isShown)
    {
        view.m_pl_talent.SetVisible(!isShown);
        view.m_pl_talentPreview.SetVisible(isShown);
    }

    private void Confirm(ForgeEquipItemInfo entry)
    {
        AudioManager.Instance.PlaySound(AudioEvent.EquipCompose);
        Proxy<BagProxy>().MakeEquipment(entry.EquipID, m_selectTalent);
        Close();
    }
}
