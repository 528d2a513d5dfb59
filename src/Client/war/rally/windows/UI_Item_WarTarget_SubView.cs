using Protomsg;

namespace Client;

/// <summary>One side of a rally: a player or a place, where it is and how far away.</summary>
public partial class UI_Item_WarTarget_SubView
{
    private const int DistanceText = 300220, PlaceText = 730286;
    private const float UnitsInKilometre = 10;

    public void SetDistance(string text) => m_lbl_dis_LanguageText.text = text;

    public void SetBuildIcon(string? asset) => ClientUtils.LoadSprite(m_img_build_PolygonImage, asset);

    public void ShowPlayer(string head)
    {
        ShowHead(true);
        m_UI_PlayerHead.LoadPlayerIcon2(head);
    }

    public void Show(WarSide side, string head)
    {
        ShowHead(side.IsPlayer);
        if (side.IsPlayer)
            m_UI_PlayerHead.LoadPlayerIcon2(head);
        else
            SetBuildIcon(side.Picture);
    }

    /// <summary>How far a place, in server units, is from the player's city.</summary>
    public void ShowDistanceTo(vector2d? place, bool isShown)
    {
        m_pl_dis.SetVisible(isShown);
        if (!isShown || place == null)
            return;

        var distance = Vector2.Distance(Proxy<CityBuildingProxy>().RolePos, PosHelper.ServerPosToClientV2(place));
        SetDistance(Text(DistanceText, ClientUtils.FormatComma((long)(distance / UnitsInKilometre))));
    }

    /// <summary>A tap on the coordinates goes there, in client units.</summary>
    public void LinkTo(vector2d? place, Action<Vector2> go)
    {
        m_UI_LinkRight.RemoveAllClickEvent();
        if (place == null)
            return;

        m_UI_LinkRight.SetLinkText(Text(PlaceText, PosHelper.ServerUnitToClientPos(place.X), PosHelper.ServerUnitToClientPos(place.Y)));
        m_UI_LinkRight.OnClick(() => go(PosHelper.ServerPosToClientV2(place)));
    }

    private void ShowHead(bool isPlayer)
    {
        m_UI_PlayerHead.SetVisible(isPlayer);
        m_pl_build.SetVisible(!isPlayer);
    }
}
