/*
 * Fills the content shared by the sample windows and wires its buttons, slider and list. Both Open
 * overloads call Fill, which finds the host's place in SampleWindows.Frames and returns the action
 * that closes that window; they differ in what they attach it to.
 */
namespace Client;

/// <summary>What every sample window holds: something to type into, to drag, to scroll and to tap.</summary>
public partial class UI_Sample_Content_SubView
{
    private const int Rows = 200;

    public void Open(GameView host, FrameSubView frame)
    {
        frame.setWindowTitle(Text(1910015));
        frame.AddCloseEvent(Fill(host));
    }

    public void Open(GameView host, GameButton closeButton) => closeButton.OnClick(Fill(host));

    /// <summary>
    /// Runs for each row that enters the list. The load cycles through tenths from 0.1 to 1.0:
    /// index 0 gives 0.1, index 3 gives 1.0, index 4 gives 0.3. The icons start over when the array
    /// ends.
    /// </summary>
    private static void FillRow(ListView.ListItem item)
    {
        var row = MonoHelper.GetOrAddHotFixViewComponent<UI_Sample_RowView>(item.go);
        row.m_lbl_name_LanguageText.text = Text(1910014, item.index + 1);
        row.m_pb_load_Slider.Value = ((item.index * 3 % 10) + 1) / 10.0;
        ClientUtils.LoadSprite(row.m_img_icon_PolygonImage, RS.AllianceResIcon[item.index % RS.AllianceResIcon.Length]);
    }

    /// <returns>What closes the window.</returns>
    private Action Fill(GameView host)
    {
        var windows = SampleWindows.Frames;
        // The host must be the View of an entry in Frames; otherwise this is -1 and the returned
        // action fails on its index. The remainder below leads from the last window, 6, back to 0.
        var place = Array.FindIndex(windows, window => window.View == host);
        m_btn_next.OnClick(() => CoreUtils.uiManager.ShowUI(windows[(place + 1) % windows.Length]));
        m_btn_ask.OnClick(() => SampleWindows.Question().SetLeftButton().SetRightButton(() => SampleWindows.Remark().Show()).Show());
        m_sd_amount_GameSlider.ValueChanged.AddListener(value => m_lbl_amount_LanguageText.text = $"{value:0}");
        // The list can be set up only once its row templates are loaded, and it needs SetInitData
        // before FillContent.
        ClientUtils.PreLoadRes(gameObject, m_sv_list_ListView.ItemPrefabDataList, (Dictionary<string, SceneObject> templates) =>
        {
            m_sv_list_ListView.SetInitData(templates, new ListView.FuncTab { ItemEnter = FillRow });
            m_sv_list_ListView.FillContent(Rows);
        });
        return () => CoreUtils.uiManager.CloseUI(windows[place]);
    }
}
