namespace WrackleGame;

/// <summary>Lays out the cells of a <see cref="HierarchicalGrid"/> for the game's map, a unit to a metre.</summary>
public sealed class HierarchicalGridDebugger : Component
{
    const int NodeSize = 32;

    [Authored] GameplaySettings _gameplaySettings = null!;
    [Authored] RectTransform _gridParent = null!;
    [Authored] HierarchicalGridNodeUI _nodePrefab = null!;

    protected override void OnCreated()
    {
        var grid = new HierarchicalGrid(_gameplaySettings.MapRadius, NodeSize);
        _gridParent.Size = grid.Size;
        foreach (var node in grid.Nodes) _nodePrefab.Instantiate(_gridParent).Initialize(node);
    }
}

public sealed class HierarchicalGridNodeUI : UiElement
{
    /// <summary>Units of the canvas to one cell of the water.</summary>
    [Authored] int _leafSize = 1;
    [Authored] Image _border = null!;

    public void Initialize(HierarchicalGridNode node)
    {
        (RectTransform.Size, RectTransform.AnchoredPosition) = (new(_leafSize * node.Size), node.Position);
        _border.Color = Color.Black;
    }
}
