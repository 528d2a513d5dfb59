/*
 * Keeps the label of an alliance's resource point in step with the point's state.
 * UpdateGuildRssHUD can be called again at any time: it removes the label or adds a missing one,
 * and leaves an existing one as it is. Fill writes the number, colour and icon once the label's
 * view is ready.
 */
using Protomsg;

namespace Client;

/// <summary>The label over a resource point that says what it yields to the alliance that holds it.</summary>
internal static class ResourcePointYield
{
    private const float NearestDxf = 250, FarthestDxf = 3000;

    /// <summary>Rows of <see cref="CurrencyDefine"/>: the alliance's food, wood, stone and gold.</summary>
    private static readonly int[] s_currencies = [12, 13, 11, 14];

    public static void UpdateGuildRssHUD(GuildResPointLandObjData point)
    {
        // This comes before the removal below, so a point without a scene object keeps the label
        // it has.
        if (point.Family != MapFamily.AlliancePoint || point.gameobject.OrNull() is not { } shown)
            return;

        var huds = HUDManager.Instance!;
        // A point needs a holder, an active building and a place free of fog; if one fails, the
        // label goes.
        if (point.guildId < 1 || point.buildingActive != MapBuildingActive.KMapBuildingActive
            || Global<FogSystemMediator>().HasFogAtWorldPos(shown.Position.X, shown.Position.Z))
        {
            huds.RemoveHud(point.objectId);
        }
        else if (!huds.HasHud(point.objectId))
        {
            // The type is handed to Fill when the view is set up, so an existing label is not
            // filled again here. Closing it also takes it off the manager's books.
            huds.AddHud(point.objectId,
                HUDUI.Register(UI_Pop_GuildResTextView.VIEW_NAME, typeof(UI_Pop_GuildResTextView), HUDLayer.world, shown)
                    .SetData(point.objectId).SetCameraLodDist(NearestDxf, FarthestDxf)
                    .SetInitCallback(hud => Fill((UI_Pop_GuildResTextView)hud.gameView!, point.objectType))
                    .SetCloseCallback(_ => huds.RemoveHud(point.objectId)).Show());
        }
    }

    private static void Fill(UI_Pop_GuildResTextView view, RssType kind)
    {
        var row = Data.Get<AllianceBuildingTypeDefine>(AllianceBuildingType.Of(kind));
        // The gather type counts from 1: type 1 gives index 0, hence currency 12 and the first
        // colour, and type 4 gives index 3, hence currency 14. The order of the colours must match
        // that of the currencies.
        var index = row.gatherType - 1;
        view.m_lbl_num_LanguageText.text = ClientUtils.FormatComma(row.holdAllianceSpeed);
        view.m_lbl_num_LanguageText.Color = view.m_lbl_plus_LanguageText.Color =
            ColorHelper.Instance!.GetColor(ColorEnumType.GuildResPointFood + index);
        ClientUtils.LoadSprite(view.m_img_cur_PolygonImage, Data.Find<CurrencyDefine>(s_currencies[index])?.iconID);
    }
}
