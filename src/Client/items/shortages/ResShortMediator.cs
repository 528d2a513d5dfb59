namespace Client;

/// <summary>Says which resources a cost lacks, until it lacks none. Opened with the totals of food, wood, stone and gold.</summary>
public sealed class ResShortMediator(SceneObject go) : WindowMediator<ResShortView>(go)
{
    protected override void Listen() => On([CmdConstant.UpdateCurrency, CmdConstant.ItemInfoChange], Refresh);

    protected override void BindUIData() => view.m_pl_res.Show(OpenData<long[]>());

    protected override void BindUIEvent() => view.m_UI_Model_Window_TypeMid.setCloseHandle(Close);

    private void Refresh()
    {
        view.m_pl_res.Refresh();
        if (view.m_pl_res.IsCovered)
            Close();
    }
}
