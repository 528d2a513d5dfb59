namespace Client;

/// <summary>The pop-up of a village or cave where the player has been.</summary>
public sealed class UI_Pop_WorldObjectVillageCaveFinishMediator(SceneObject go)
    : WindowMediator<UI_Pop_WorldObjectVillageCaveFinishView>(go)
{
    protected override void BindUIData()
    {
        if (TroopHelp.GetLandObjData(OpenData<long>()) is not VisitedLandObjData { resourceGatherTypeDefine: { } row } place)
            return;

        view.m_pl_pos.Introduce(place, Close);
        view.m_pl_pos.m_lbl_name_LanguageText.Set(row.l_nameId);
        ClientUtils.LoadSprite(view.m_img_icon_new_PolygonImage, row.iconRes);
    }
}
