namespace Client;

/// <summary>The place of one hero in the march window: the figure and its name, or the invitation to choose one.</summary>
public partial class UI_Item_MarchHero_SubView
{
    private HeroProxy.Hero? m_shown;

    public void Show(HeroProxy.Hero? hero)
    {
        m_spin_char_SkeletonGraphic.SetVisible(hero != null);
        m_img_name_PolygonImage.SetVisible(hero != null);
        m_img_NoCaptain_PolygonImage.SetVisible(hero == null);
        m_btn_change_GameButton.SetVisible(hero != null);
        if (hero == null || hero == m_shown)
            return;

        var (row, model) = ((m_shown = hero).config, m_spin_char_SkeletonGraphic);
        m_lbl_name_LanguageText.Set(row.l_nameID);
        model.Object.LocalPosition = new Vector3(row.modelPosX, row.modelPosY, 0);
        model.Object.LocalScale = new Vector3(row.modelScale / 100f);
        ClientUtils.LoadSkeleton(model, row.heroModel);
    }

    public void OnChoose(Action choose)
    {
        m_btn_plus_GameButton.OnClick(choose);
        m_btn_change_GameButton.OnClick(choose);
    }

    /// <summary>Lights the place while a hero is being chosen for it.</summary>
    public void SetChoosing(bool isChoosing) => m_img_choseEffect_PolygonImage.SetVisible(isChoosing);
}
