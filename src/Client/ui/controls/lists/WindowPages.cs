namespace Client;

/// <summary>
/// The pages of a window, of which the player sees one. It stays until the next is filled, also when he has chosen yet another meanwhile.
/// </summary>
/// <param name="pages">All that have been made.</param>
public sealed class WindowPages(params IEnumerable<SceneObject> pages)
{
    /// <summary>Null until the first is shown.</summary>
    public SceneObject? Chosen { get; private set; }

    /// <param name="page">It has been filled.</param>
    /// <param name="shown">Changes what stands beside the page with it.</param>
    public void Show(SceneObject page, Action? shown = null)
    {
        Chosen = page;
        page.SetActive(true);
        page.ShowFilled(() =>
        {
            if (page != Chosen)
            {
                page.SetActive(false);
                return;
            }

            foreach (var other in pages)
                other.SetActive(other == page);
            shown?.Invoke();
        });
    }
}
