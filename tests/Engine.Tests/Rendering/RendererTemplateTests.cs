/*
 * Builds an object from markup, copies it, and checks that the copy shares the template's Material
 * instance while mesh, sorting order and camera mask carry over.
 */
namespace Engine.Tests;

public sealed class RendererTemplateTests : ContentTest
{
    [Fact]
    public void CopiesOfATemplateShareItsMaterialAndKeepItsSettings()
    {
        Write("materials/water.material", """<material blend="Additive"/>""");
        var pond = Make("""
            <object>
              <MeshRenderer mesh="ground" material="water" sortingOrder="3"/>
              <Camera visibleLayers="UI"/>
            </object>
            """).Copy();

        var renderer = pond.Get<MeshRenderer>()!;
        Assert.Same(Assets.Get<Material>("water"), renderer.SharedMaterial);
        Assert.Equal((Primitives.Ground, 3), (renderer.Mesh, renderer.SortingOrder));
        Assert.Equal(1 << Layers.UI, pond.Get<Camera>()!.LayerMask);
        // A camera made in code must copy alike: ~2 clears bit 1 alone and has to arrive
        // unchanged.
        Assert.Equal(~2, new SceneObject("camera").Add(new Camera { LayerMask = ~2 }).Object.Copy().Get<Camera>()!.LayerMask);
    }
}
