/*
 * Checks that copying an object takes over its settings, leads inner references to the copied tree
 * and leaves run-time state behind. Two tests follow a Gadget by hand, with its Hooks telling when
 * OnCreate ran. The third goes through the engine's own components by reflection: it changes one
 * property at a time to a value from OtherValue, copies the object and collects what differs.
 */
using System.Reflection;

namespace Engine.Tests;

public sealed class CopyTests : EngineTest
{
    public static TheoryData<string> EngineComponents => [.. typeof(Component).Assembly.GetExportedTypes()
        .Where(type => type.IsAssignableTo(typeof(Component)) && TemplateTypes.CanMake(type))
        .Select(type => type.Name)];

    [Fact]
    public void A_live_object_is_copied_with_its_settings_but_not_its_run_time_state()
    {
        var outside = new SceneObject("outside");
        var original = new SceneObject("row").Add(new Gadget { count = 3, uses = 9, listener = () => { }, timer = Timer.Start(1, null) });
        original.partner = new SceneObject("inner", original.Object).Add(new Gadget { count = 4, target = outside, partner = original });
        original.points.Add(Vector2.One);
        new SceneObject("gone", original.Object).Destroy();

        var copy = original.CopyObject(outside);
        copy.points.Clear();

        // One child, since the destroyed one is not taken along. References into the copied tree
        // point to the copy's own objects, while target, which lies outside, stays the same
        // object.
        Assert.Equal(("row(Clone)", outside, 1), (copy.Object.Name, copy.Object.Parent, copy.Object.ChildCount));
        Assert.Equal((3, 0, null, null), (copy.count, copy.uses, copy.listener, copy.timer));
        Assert.Equal((copy.Object, copy, outside), (copy.partner!.Object.Parent, copy.partner.partner, copy.partner.target));
        // The text proves that parent, count and partner were in place before OnCreate ran, and
        // the single entry that the original's Hooks were not taken over.
        Assert.Equal(["created in outside with 3, partner 4"], copy.Hooks);
        Assert.Single(original.points);
    }

    [Fact]
    public void A_copy_of_a_hidden_object_is_created_when_it_is_shown()
    {
        var original = new SceneObject("row") { Active = false }.Add<Gadget>();

        var copy = original.CopyObject();
        Assert.Empty(copy.Hooks);

        copy.Object.Active = true;
        Assert.Single(copy.Hooks);
    }

    /// <summary>A setter that keeps its value under another name, or derives state from it, would leave copies behind unnoticed.</summary>
    [Theory]
    [MemberData(nameof(EngineComponents))]
    public void Every_setting_of_an_engine_component_survives_a_copy(string name)
    {
        var type = TemplateTypes.Find(name)!;
        var lost = new List<string>();
        foreach (var property in type.GetProperties(BindingFlags.Public | BindingFlags.Instance))
        {
            if (property.SetMethod is not { IsPublic: true } || property.IsDefined(typeof(NotCopiedAttribute)))
                continue;

            // A new object for each property keeps an earlier change from hiding or causing a
            // loss.
            var root = SceneObject.CreateDormant("original");
            if (type != typeof(UI.RectTransform))
                root.Add<UI.RectTransform>();
            var original = root.Add((Component)Activator.CreateInstance(type)!);
            if (OtherValue(property.PropertyType, property.GetValue(original)) is not { } value)
                continue;

            property.SetValue(original, value);
            // The component under test was added last, so it is also the last one of the copy.
            var copy = Copier.CopyDormant(root, "copy").Components[^1];
            if (!Equals(property.GetValue(original), property.GetValue(copy)))
                lost.Add(property.Name);

            // A property can read back correctly while a field derived from it is stale, so the
            // fields are compared too. Reference, bool and nullable fields are left out, and a
            // difference there goes unreported.
            lost.AddRange(Member.Fields(type)
                .Where(field => field.FieldType != typeof(bool) && field.FieldType.IsValueType)
                .Where(field => Nullable.GetUnderlyingType(field.FieldType) == null)
                .Where(field => !Equals(field.GetValue(original), field.GetValue(copy)))
                .Select(field => $"{property.Name} ({field.Name})"));
        }

        Assert.True(lost.Count == 0, string.Join(", ", lost));
    }

    /// <summary>
    /// Gives a value that differs from the present one, or null for a kind it doesn't know, and the
    /// caller then skips that property. The last arms go by the declared type because the present
    /// value may be null. An enum needs two different values, or Last throws.
    /// </summary>
    private static object? OtherValue(Type type, object? value) => value switch
    {
        bool flag => !flag,
        int number => number + 1,
        float number => number + 0.25f,
        double number => number + 0.25,
        Vector2 vector => vector + new Vector2(0.25f),
        Vector3 vector => vector + new Vector3(0.25f),
        Color => new Color(0.2f, 0.4f, 0.6f),
        Enum => Enum.GetValues(type).Cast<object>().Last(other => !other.Equals(value)),
        _ when type == typeof(string) => "7",
        _ when type == typeof(Sprite) => new Sprite(Texture.White),
        _ when type == typeof(Texture) => new Texture(1, 1),
        _ when type == typeof(Material) => new Material(Shader.Sprite),
        _ => null,
    };
}
