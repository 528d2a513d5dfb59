/*
 * Checks that WindowPages keeps the old page visible while a newly chosen one loads its sprite,
 * and that a page passed over meanwhile never appears.
 */
using Engine.UI;

namespace Client.Tests;

public class WindowPagesTests : ControlTest
{
    [Fact]
    public void The_page_in_view_stays_until_the_last_chosen_one_has_its_pictures()
    {
        SceneObject[] all = [Widget("first"), Widget("skipped"), Widget("last")];
        var pages = new WindowPages(all);
        pages.Show(all[0]);

        foreach (var next in all[1..])
        {
            CoreUtils.assetService.LoadAssetAsync<Sprite>("ui_activity[img_activity_title1]", null, next);
            pages.Show(next);
        }

        var frames = 0;
        for (; !IsSeen(all[2]) && frames < 60; frames++)
        {
            Assert.Equal([all[0]], all.Where(IsSeen));
            Step(1);
        }

        Assert.InRange(frames, 1, 59);
        Assert.Equal([all[2]], all.Where(page => page.Active));
    }

    /// <summary>
    /// Being active is not enough, because a page can be active at alpha 0. One without a
    /// CanvasGroup counts as seen.
    /// </summary>
    private static bool IsSeen(SceneObject page) => page.Active && page.Get<CanvasGroup>()?.Alpha != 0;
}
