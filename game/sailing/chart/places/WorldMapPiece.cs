namespace WrackleGame;

/// <summary>A model on the chart, in a plain form at every distance. It is fetched only when it is first seen.</summary>
public sealed class WorldMapPiece : Component
{
    [Authored] ModelView _view = null!;
    [Authored] Detail _detail = Detail.Tiny;

    public string ModelName { get; set; } = "";

    public Color Tint
    {
        get;
        set
        {
            field = value;
            foreach (var mesh in _view.Meshes) mesh.Tint = value;
        }
    } = Color.White;

    protected override void OnStarted()
    {
        _view.ModelName = ModelName;
        _view.SceneObject.SetLayerRecursively(SceneObject.Layer);
        foreach (var mesh in _view.Meshes) (mesh.Mesh, mesh.Tint) = (mesh.Forms?[_detail], Tint);
    }
}
