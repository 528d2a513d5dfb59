/*
 * Closes the window on either choice, with Rate first calling like on the rating object that came
 * in as the view's data.
 */
namespace Client;

/// <summary>The short form of the question for a rating: now or later.</summary>
public sealed class UI_IF_EvaluateStarMediator(SceneObject go) : WindowMediator<UI_IF_EvaluateStarView>(go)
{
    public const string NameMediator = nameof(UI_IF_EvaluateStarMediator);

    private TessivStarndardAppRating? m_starndardAppRating;

    /// <summary>
    /// Data of another type becomes null here, and Rate then only closes the window.
    /// </summary>
    protected override void InitData() => m_starndardAppRating = view.data as TessivStarndardAppRating;

    protected override void BindUIEvent()
    {
        view.m_UI_Later.OnClick(Close);
        view.m_UI_Great.OnClick(Rate);
    }

    private void Rate()
    {
        m_starndardAppRating?.like(null);
        Close();
    }
}
