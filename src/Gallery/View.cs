namespace Gallery;

/// <summary>The base of the gallery's generated views: nothing but the object whose widgets they hold.</summary>
public abstract class View(SceneObject root)
{
    public SceneObject Root => root;
}
