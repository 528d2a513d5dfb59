/*
 * Shows the effects on the city in a bubble and keeps them current. BindUIData places the window
 * and draws the list; from then on Refresh rebuilds it each second, for the countdowns, and
 * whenever the city's effects change. Refresh also ends the window's life: it closes as soon as no
 * effect with a row is left.
 */
using Engine.UI;

namespace Client;

/// <summary>Lists the effects on the city, each with its time left, under the icon whose world position it is opened with.</summary>
public sealed class UI_Pop_BuffListMediator(SceneObject go) : WindowMediator<UI_Pop_BuffListView>(go)
{
    private const float Drop = 20;
    private const float RowHeight = 84, Margins = 88, MostRows = 4.5f;

    public override void WinClose() =>
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = false, AudioEvent = AudioEvent.WindowTipClose });

    protected override void Listen() => On(CmdConstant.CityBuffChange, Refresh);

    protected override void BindUIData()
    {
        // The opening clip may scale the window, so the place is taken relative to the canvas.
        var canvas = CoreUtils.uiManager.GetCanvas().Object;
        // Turns the icon's world position into the canvas's own coordinates, from which Drop is
        // then taken: a y of 300 becomes 280.
        var place = canvas.InverseTransformPoint(OpenData(Vector3.Zero));
        view.m_pl_pos.AnchoredPosition = new Vector2(place.X, place.Y - Drop);
        view.m_btn_more.SetVisible(GameModeManager.Instance.CurGameMode == GameModeType.World);
        Refresh();
    }

    protected override void BindUIEvent()
    {
        view.m_btn_more.OnClick(OnArrowBtnClick);
        Every(1, Refresh);
    }

    private static void FillRow(UI_Item_BuffListItemView row, BuffListItemData buff)
    {
        // Refresh passes on only effects that have a row, which is why null is ruled out here.
        var status = buff.NormalStatusDefine!;
        // Without StatusInfo the end counts as 0, so the result is negative, the bar is hidden and
        // the time reads as 0.
        var left = (buff.StatusInfo?.EndTime ?? 0) - ServerNow;
        var name = status.introduction is { Count: > 0 } ? status.introduction : status.tipName;
        row.m_lbl_buffName_LanguageText.text = LanguageUtils.getTextFormat(name);
        row.m_UI_Item_MainIFBuff.Show(status);
        row.m_pb_rogressBar_GameSlider.SetVisible(left > 0);
        // The divisor is at least 1, so a row with a time of 0 causes no division by zero. With 30
        // left of 120 the bar stands at 0.25.
        row.m_pb_rogressBar_GameSlider.Value = (float)left / Math.Max(1, status.time);
        // Saturating keeps a very long time at the largest int, where a plain cast would wrap
        // around.
        row.m_lbl_buffTime_LanguageText.text = ClientUtils.FormatCountDown(int.CreateSaturating(Math.Max(0, left)));
    }

    private void Refresh()
    {
        var buffs = Proxy<CityBuffProxy>().GetCityBuffList().Where(buff => buff.NormalStatusDefine != null)
            .OrderBy(buff => buff.NormalStatusDefine!.id).ToList();
        if (buffs.Count == 0)
        {
            Close();
            return;
        }

        // The background grows with the list up to 4.5 rows: 3 effects give 3 * 84 + 88 = 340, and
        // 5 or more give 4.5 * 84 + 88 = 466.
        view.m_img_bg_PolygonImage.Object.Rect()!.Height = (Math.Min(buffs.Count, MostRows) * RowHeight) + Margins;
        view.m_sv_list_ListView.Fill<UI_Item_BuffListItemView, BuffListItemData>(buffs, FillRow);
    }

    private void OnArrowBtnClick()
    {
        UI.s_cityManager.Show();
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = true });
        Close();
    }
}
