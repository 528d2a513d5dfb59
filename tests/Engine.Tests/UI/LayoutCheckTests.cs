/*
 * Plants a layout fault, or something that merely resembles one, and checks what LayoutCheck.Run
 * finds. Cases pairs each plant with a fragment of the expected finding, or null where none may
 * come. Plant builds the elements under Root, a Step lays them out, and the check must then return
 * a single matching finding or an empty result. The ends of the names also steer the set-up: "in a
 * list" adds a ScrollRect, and "over the world" allows elements to leave the screen.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class LayoutCheckTests : UITest
{
    private const string Long = "A text that is far too long for its box";

    public static TheoryData<string, string?> Cases => new()
    {
        { "sound", null },
        { "truncated", "is cut off" },
        { "masked", "is cut off by a mask" },
        { "masked in a list", null },
        { "masked over the world", "is cut off by a mask" },
        { "half off screen over the world", null },
        { "too wide", "runs out of its box" },
        { "too high", "runs out of its box" },
        { "shrunk", "is shrunk from 20" },
        { "overlapping", "overlaps Canvas/lower" },
        { "under a plate", null },
        { "off screen", "the control is off screen" },
        { "off screen in a list", null },
        { "off screen on its way", null },
        { "idle", "the button does nothing" },
        { "idle under a plate", null },
        { "no sprite", "there is no sprite" },
        { "no text", "names a text that is missing" },
        { "unfilled", "has a placeholder" },
        { "faded out", null },
        { "exempt", null },
        { "exempt without a reason", "has a placeholder" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_planted_fault_is_found_and_what_only_resembles_one_is_not(string plant, string? finding)
    {
        Plant(plant);
        Step();

        var findings = LayoutCheck.Run(Root, mayLeaveScreen: plant.EndsWith("over the world", StringComparison.Ordinal), isInUse: true);

        if (finding == null)
            Assert.Empty(findings);
        else
            Assert.Contains(finding, Assert.Single(findings));
    }

    private static Text Label(SceneObject parent, string text, float x = 100, string name = "label") =>
        Box(parent, x, 100, 150, 30, name).Object.Add(new Text { text = text });

    private void Plant(string plant)
    {
        var area = Box(Root, 0, 0, 120, 200).Object;
        if (plant.EndsWith("in a list", StringComparison.Ordinal))
            area.Add<ScrollRect>();

        switch (plant)
        {
            case "sound":
                Label(Root, "Left");
                // The boxes overlap from 180 to 250 but the short texts do not, so judging by
                // boxes would give a false finding.
                Label(Root, "Right", x: 180);
                break;
            case "truncated":
                Label(Root, Long).Truncate = true;
                break;
            case "masked" or "masked in a list" or "masked over the world" or "half off screen over the world":
                // The area ends at 120, so a label at 100 shows 20 of its 150 units. One at -50 is
                // cut at the screen's left edge instead, which is allowed over the world.
                Label(area.Add<RectMask2D>().Object, "Half shown", x: plant.StartsWith("half", StringComparison.Ordinal) ? -50 : 100);
                break;
            case "too wide" or "too high":
                // Without wrapping the text runs out sideways, with wrapping it needs too many
                // lines.
                Label(Root, Long).Wrap = plant == "too high";
                break;
            case "shrunk":
                Label(Root, Long).BestFit = true;
                break;
            case "overlapping" or "under a plate":
                Label(Root, "Lower", name: "lower");
                // Lies between the labels in tree order; when active it covers the lower one, so
                // no overlap can be seen.
                Plate(Root, 0, 0, 400, 400).Active = plant == "under a plate";
                Label(Root, "Upper", x: 120);
                break;
            case "off screen" or "off screen in a list" or "off screen on its way":
                var isSliding = plant.EndsWith("on its way", StringComparison.Ordinal);
                // A clip that leads on to Rest means that the area is still moving, so a button
                // off screen is accepted.
                area.Add(new Animator { Clips = ClipSet.Parse(isSliding ? "clip Come length=1 next=Rest\nclip Rest" : "clip Rest") });
                Plate(area, 10, -100, 50, 50).Add<Button>();
                break;
            case "idle" or "idle under a plate":
                Plate(Root, 0, 0, 50, 50).Add<Button>();
                // Has a listener, though an empty one, so it must not add a second finding.
                Plate(Root, 60, 0, 50, 50).Add<Button>().Clicked.AddListener(() => { });
                // Comes last and, when active, covers the first button.
                Plate(Root, 0, 0, 50, 50).Active = plant == "idle under a plate";
                break;
            case "no sprite":
                area.Add(new Image { Sprite = Assets.Get<Sprite>("nowhere[nothing]") });
                break;
            case "no text":
                Label(Root, "Not Found:7");
                break;
            default:
                Label(area, "Level {0}");
                area.Add(new CanvasGroup { Alpha = plant == "faded out" ? 0 : 1 });
                // An exemption without a reason has no effect, and the placeholder is still
                // reported.
                area.Add(new LayoutExemption { Reason = plant == "exempt" ? "It shows the pattern." : "" });
                break;
        }
    }
}
