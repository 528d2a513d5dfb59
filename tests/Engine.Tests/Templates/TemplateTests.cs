/*
 * Checks how XML templates become objects: shorthands for rectangles, values of many kinds,
 * styles, nesting, samples, faults and scenes. A test writes its content files first, then builds
 * the markup through Make, which stores it as the template Sample, and inspects the objects. The
 * fault tests compare the thrown exception or the list from Templates.Check with the file and line
 * at which the mistake stands.
 */
using Engine.UI;

namespace Engine.Tests;

public sealed class TemplateTests : ContentTest
{
    /// <summary>
    /// loud builds on gadget, which builds on rect, so a loud element also gets the count, size and
    /// left edge of gadget. shade is gold at half opacity.
    /// </summary>
    private const string Styles = """
        <styles>
          <palette gold="#ffcc00" shade="gold 50%"/>
          <values gap="12"/>
          <rect name="gadget" add="Gadget" count="1" label="plain" size="40 20" left="5"/>
          <gadget name="loud" label="loud" Shadow.EffectColor="shade"><rect name="dot"/></gadget>
          <object name="many" Gadget.count="99"/>
        </styles>
        """;

    /// <summary>
    /// The parent is 800 by 600 and y is measured from its bottom, so top 20 with height 30 gives
    /// 600 - 20 - 30 = 550. Four fill numbers run left, top, right, bottom, and a single edge
    /// overrides fill: 600 - 100 - 20 = 480. 25%+8 gives 200 + 8. In the last row the element's
    /// right edge displaces the style's left one instead of stretching the box: 800 - 12 - 40 =
    /// 748.
    /// </summary>
    [Theory]
    [InlineData("", 350, 250, 100, 100)]
    [InlineData("""size="200 60" pos="10 -20" """, 310, 250, 200, 60)]
    [InlineData("""left="10" top="20" size="30" """, 10, 550, 30, 30)]
    [InlineData("""right="10" bottom="20" w="30" h="40" pivot="center" """, 760, 20, 30, 40)]
    [InlineData("""left="10" right="30" top="0" h="50" pivot="0.2 0.3" """, 10, 550, 760, 50)]
    [InlineData("""top="100" fill="10 20" """, 10, 20, 780, 480)]
    [InlineData("""fill="1 2 3 4" """, 1, 4, 796, 594)]
    [InlineData("""left="25%+8" right="50%" bottom="10%-5" """, 208, 55, 192, 100)]
    [InlineData("""anchor="top-right" pos="-10 -10" size="50" """, 740, 540, 50, 50)]
    [InlineData("""style="gadget" w="60" """, 5, 290, 60, 20)]
    [InlineData("""style="gadget" right="$gap" """, 748, 290, 40, 20)]
    public void Short_hands_place_a_rectangle(string attributes, float x, float y, float width, float height)
    {
        Write("ui/styles.xml", Styles);
        var root = Make($"""<rect size="800 600" pivot="0 0"><rect name="box" {attributes}/></rect>""");

        var bounds = root.Find("box")!.Rect()!.BoundsIn(root.Rect()!);

        Assert.Equal([x, y, width, height], new[] { bounds.X, bounds.Y, bounds.Width, bounds.Height }.Select(v => MathF.Round(v, 2)));
    }

    [Fact]
    public void Values_of_every_kind_reach_the_copy()
    {
        WriteAtlas();
        Write("ui/styles.xml", Styles);
        Write("data/Words.xml", """<GadgetSettings words="a, b"><parts><item weight="3"/></parts></GadgetSettings>""");
        var root = Make("""
            <object add="Gadget" count="$gap" label="$4\n$gold" sides="upper-side LowerSide" tint="shade" offset="1 2" area="1 2 3 4"
                curve="0: 1, 2: 3" icon="kit[star]" target="deep" partner="a/deep" steps="1 2, 3" points="0 1; 2" settings="Words"
                delay="0.5" word="four" main.weight="7" pos="1 2 3" scale="2 3" rotation="30" tag="Hero" layer="UI">
              <Gadget>
                <parts><item weight="1" place="."/><HeavyGadgetPart place="/a"/></parts>
                <names><item key="1" value="one"/><item key="2">two</item></names>
              </Gadget>
              <object name="a" active="false"><Gadget name="deep" partner="../.." enabled="false"/></object>
            </object>
            """);

        var gadget = root.Get<Gadget>()!;
        var deep = root.Find("a/deep")!;
        // $gap is 12 and $gold becomes the colour's code, while $4 names no value and stays as
        // written. The backslash and n in the markup turn into a line break.
        Assert.Equal((12, "$4\n#FFCC00FF", GadgetSides.UpperSide | GadgetSides.LowerSide), (gadget.count, gadget.label, gadget.sides));
        Assert.Equal((new Color(1, 0.8f, 0, 0.5f), new Vector3(1, 2, 0), new Rect(1, 2, 3, 4)), (gadget.tint, gadget.offset, gadget.area));
        // Halfway between the keys 0: 1 and 2: 3 the curve gives 2.
        Assert.Equal((2f, new Vector2(16, 8)), (gadget.curve!.Evaluate(1), gadget.icon!.Size));
        // A bare name finds an object at any depth, a path goes step by step, and "../.." climbs
        // from deep over a to the root.
        Assert.Equal((deep, deep.Get<Gadget>(), gadget), (gadget.target, gadget.partner, gadget.partner!.partner));
        Assert.Equal([1, 2, 3], gadget.steps);
        // A lone number fills both axes of a Vector2, so "2" becomes (2, 2).
        Assert.Equal([new(0, 1), new(2, 2)], gadget.points);
        Assert.Equal([(typeof(GadgetPart), 1, root), (typeof(HeavyGadgetPart), 0, deep.Parent)],
            gadget.parts.Select(p => (p.GetType(), p.weight, p.place)));
        Assert.Equal(["one", "two"], gadget.names.Values);
        Assert.Same(Assets.Get<GadgetSettings>("Words"), gadget.settings);
        Assert.Equal(("b", 3), (gadget.settings!.m_words[1], gadget.settings.parts[0].weight));
        Assert.Equal((0.5f, 4, 7), (gadget.Delay, gadget.WordLength, gadget.Main.weight));
        // Axes that are not given keep their neutral value, 1 for the scale and 0 for offset
        // above. A single rotation number turns about z.
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2, 3, 1), new Vector3(0, 0, 30)),
            (root.LocalPosition, root.LocalScale, root.LocalAngles));
        Assert.Equal(("Sample(Clone)", "Hero", Layers.UI, false, false),
            (root.Name, root.Tag, deep.Layer, deep.Parent!.Active, gadget.partner.Enabled));
    }

    [Fact]
    public void Styles_extend_each_other_and_later_ones_win()
    {
        Write("ui/kit/kit.styles.xml", Styles);
        var root = Make("""
            <rect>
              <loud name="a" style="many" bind="FancyGadget Outline"/>
              <loud name="b" remove="Shadow" label="own"/>
            </rect>
            """);

        var (a, b) = (root.Find("a")!, root.Find("b")!);
        // FancyGadget takes the place of the Gadget it derives from, and keeps its position and
        // settings, rather than joining it as a second one.
        Assert.Equal([typeof(RectTransform), typeof(FancyGadget), typeof(Shadow), typeof(Outline)],
            a.Components.ToArray().Select(c => c.GetType()));
        // The count of 99 comes from many, which is applied after loud; the label stays because
        // many doesn't set one.
        Assert.Equal((99, "loud", 0.5f), (a.Get<Gadget>()!.count, a.Get<Gadget>()!.label, a.Get<Shadow>()!.EffectColor.A));
        Assert.Equal((1, "own", null), (b.Get<Gadget>()!.count, b.Get<Gadget>()!.label, b.Get<Shadow>()));
        Assert.NotNull(b.Find("dot"));
    }

    [Fact]
    public void Nested_templates_are_changed_and_extended_in_their_host_only()
    {
        Write("ui/parts.templates.xml", """
            <templates>
              <rect name="Row" add="Gadget" target="/face"><Gadget name="face" count="1"/></rect>
              <Row name="BigRow" count="5"/>
            </templates>
            """);
        var root = Make("""
            <rect>
              <BigRow name="row{i}" repeat="0..1">
                <at path="face" count="2{i}"><rect name="badge{i}"/></at>
              </BigRow>
              <Row/>
            </rect>
            """);

        Assert.Equal(["row0", "row1", "Row"], root.ChildSpan.ToArray().Select(child => child.Name));
        // Depth first, each row comes before its face. The at element changes the faces to 20 and
        // 21, but the plain Row still has 0 and 1, so the shared template was not altered.
        Assert.Equal([5, 20, 5, 21, 0, 1], root.GetAllInChildren<Gadget>().Select(gadget => gadget.count));
        // The leading slash in target means the root of Row itself, not of the host, so each row
        // finds its own face.
        Assert.Same(root.Find("row1/face"), root.Find("row1")!.Get<Gadget>()!.target);
        Assert.NotNull(root.Find("row1/face/badge1"));
    }

    [Fact]
    public void A_value_that_is_set_through_another_is_copied_once()
    {
        Write("materials/glow.material", "<material/>");
        var root = Make("""
            <rect size="400">
              <rect name="bar" fill="0" width="100"/>
              <SpriteRenderer name="glow" material="glow"/>
            </rect>
            """);

        // The bar is tied to the edges of its 400 wide parent and then narrowed to 100. The copy
        // has the same parent, so it must read 100 too, and not have the width worked in twice.
        Assert.Equal(100, root.Find("bar")!.Copy(root).Rect()!.Width);
        Assert.Same(Assets.Get<Material>("glow"), root.GetInChildren<SpriteRenderer>()!.SharedMaterial);
    }

    [Fact]
    public void Samples_show_in_previews_only()
    {
        var plain = Make("""
            <rect><Gadget name="row" sample.label="Row {i}" label="" sample.repeat="3" active="false" sample.active="true"/></rect>
            """);

        // Passing true includes inactive objects, without which the hidden row would be missed.
        // The preview call below leaves it out, which proves that sample.active took effect.
        Assert.Equal([("", false)], plain.GetAllInChildren<Gadget>(true).Select(row => (row.label, row.Object.Active)));
        Assert.Equal(["Row 1", "Row 2", "Row 3"], Templates.BuildSample("Sample").GetAllInChildren<Gadget>().Select(row => row.label));
    }

    [Theory]
    [InlineData("<rect", "Sample.xml(3)", "")]
    [InlineData("<lable/>", "Sample.xml(2)", "<lable> is no style, template or component")]
    [InlineData("<rect\ncuont='1' add='Gadget'/>", "Sample.xml(3)", "cuont: No component of \"rect\" has it (RectTransform, Gadget)")]
    [InlineData("<Gadget count='many'/>", "Sample.xml(2)", "count:")]
    [InlineData("<Gadget sides='up'/>", "Sample.xml(2)", "none of None, UpperSide, LowerSide")]
    [InlineData("<Gadget tint='golden'/>", "Sample.xml(2)", "no colour")]
    [InlineData("<Gadget target='nowhere'/>", "Sample.xml(2)", "no object \"nowhere\"")]
    [InlineData("<Gadget settings='Nothing'/>", "Sample.xml(2)", "no template \"Nothing\"")]
    [InlineData("<Gadget target='@Sample'/>", "Sample.xml(2)", "refers to itself")]
    [InlineData("<Gadget><parts>\n<item wieght='1'/></parts></Gadget>", "Sample.xml(3)", "GadgetPart has no member \"wieght\"")]
    [InlineData("<rect add='Gadgte'/>", "Sample.xml(2)", "Gadgte is no component")]
    [InlineData("<rect fill='1 2 3'/>", "Sample.xml(2)", "margins")]
    [InlineData("<at path='a/b'/>", "Sample.xml(2)", "no child \"a/b\"")]
    [InlineData("<Sample/>", "Sample.xml(2)", "contains or extends itself")]
    [InlineData("<Broken/>", "Broken.xml(1)", "no number")]
    public void Faults_name_their_file_and_line(string child, string place, string problem)
    {
        Write("ui/Broken.xml", "<rect w='wide'/>");

        var fault = Assert.Throws<TemplateException>(() => Make($"<rect>\n{child}\n</rect>"));

        Assert.Contains(place, fault.Message);
        Assert.Contains(problem, fault.Problem);
        // Broken.xml is there in every case, so Check can list more than this fault; the test asks
        // for the message among them.
        Assert.Contains(fault.Message, Templates.Check());
    }

    [Fact]
    public void A_named_colour_or_number_that_is_none_is_told_where_it_is_named()
    {
        Write("ui/styles.xml", "<styles>\n<palette gold='#ffcc0' pale='gold 50%'/>\n<values gap='1O' rise='0: 1, 1 2' word='ten'/></styles>");

        // Messages hold the line in brackets after the file name, so the second piece of the split
        // is its number. gap ends in a letter and the second key of rise has no colon, but word
        // passes as plain text. pale counts as well, since it builds on the faulty gold.
        Assert.Equal([2, 2, 3, 3], Templates.Check().Select(fault => int.Parse(fault.Split('(', ')')[1])));
    }

    /// <summary>Templates share clips, so a track may lack its child in some of them.</summary>
    [Fact]
    public void A_track_without_a_target_in_any_template_is_a_fault()
    {
        Write("ui/wave.anim", "clip Wave\n  hand  scale  0: 1\n  hnad  scale  0: 1\n  .  Gadget.cuont  0: 1\n  hand  Gadget.count  0: many\nevent 0 Nobody");
        Write("ui/Handless.xml", "<object Animator.clips='wave'/>");
        Write("ui/Handy.xml", "<object add='Gadget' Animator.clips='wave'><object name='hand' add='Gadget'/></object>");

        var faults = Templates.Check();

        Assert.Equal([3, 4, 5, 6], faults.Select(fault => int.Parse(fault.Split('(', ')')[1])).Order());
    }

    [Fact]
    public void A_scene_replaces_what_is_not_persistent_and_its_roots_know_each_other()
    {
        Write("scenes/Start.xml", """
            <scene>
              <Gadget name="app" partner="/later" persistent="true"/>
              <Gadget name="later" count="2"/>
              <object name="hidden" active="false"/>
            </scene>
            """);
        var old = new SceneObject("old");

        var scene = Assets.Require<SceneTemplate>("Start").Open();

        var app = Scene.Find("app")!.Get<Gadget>()!;
        Assert.True(old.IsDestroyed);
        Assert.Equal([("app", true), ("later", true), ("hidden", false)], Scene.Roots.Select(root => (root.Name, root.ActiveInHierarchy)));
        // The partner's count of 2 shows that all roots were built and linked before OnCreate ran,
        // although later stands after app in the file.
        Assert.Equal(["created in  with 0, partner 2"], app.Hooks);
        Assert.Same(Scene.Find("later"), app.partner!.Object);

        // Closing removes later and hidden; app outlives the scene because it is persistent.
        scene.Close();
        Assert.Equal([app.Object], Scene.Roots);
    }
}
