namespace WrackleGame;

/// <summary>The tech tree as a picture to plan in: its nodes, the lines between them, and a box about the chosen one.</summary>
public sealed partial class TechTreePanel : Panel, ScrollRectZoomHandler.IHandler
{
    [Authored] TechTreePanelInfo _infoPanel = null!;
    [Authored] TechTreePanelNode _panelNodePrefab = null!;
    [Authored] Transform _nodeParent = null!;
    [Authored] TechTreePanelEdge _panelEdgePrefab = null!;
    [Authored] Transform _edgeParent = null!;
    [Authored] ScrollView _scrollRect = null!;
    [Authored] ScrollRectSelectionScroller _scrollRectSelectionScroller = null!;

    /// <summary>Holds nodes and lines, and is scaled by the zoom.</summary>
    [Authored] RectTransform _scrollRectContentContainer = null!;
    [Authored] Vector2 _contentPadding;
    [Authored] ScrollRectZoomHandler _zoomHandler = null!;

    /// <summary>At 0 the tree just covers the view, at 1 it has its own size.</summary>
    [Authored] float _intitalZoom = 0.75f;
    [Authored] float _zoomSpeed = 1;
    [Authored] Button _closeButton = null!;

    readonly List<TechTreePanelNode> _nodes = [];
    readonly List<TechTreePanelEdge> _edges = [];
    TechTreePanelNode? _selectedNode;
    /// <summary>Waits for the panel to be shown: until the first time there are no nodes to choose from.</summary>
    TechTreeNode? _asked;
    /// <summary>The most room since the window opened: whoever begins to talk takes some of it, and moves no node.</summary>
    Vector2 _zoomedFor;
    float _zoom;

    public IReadOnlyList<TechTreePanelNode> Nodes => _nodes;
    public IReadOnlyList<TechTreePanelEdge> Edges => _edges;
    [OnlyAlive] public TechTreePanelNode? SelectedNode => _selectedNode.OrNull();

    protected override void OnCreated()
    {
        _closeButton.Clicked.Add(() => GameManager.UIManager?.ClosePanel(ID));
        _zoomHandler.OverrideHandling(this);
        _zoom = _intitalZoom;
        MakeNodes(GameSettings.Instance!.TechTree);
        MakeEdges();
    }

    protected override void OnOpen(IPanelContext? context) => _asked = context as TechTreeNode;

    protected override void OnEnabled()
    {
        // What the player last looked at stays chosen until the town knows it.
        if (_asked is null && (SelectedNode is not { } chosen || chosen.Node.IsUnlocked()))
            Show(FindNode(Community.PlayerCommunity?.Research.CurrentResearch?.TechTreeNode) ?? FindNodeToBeginWith());
        ShowAsked();
        FocusManager.RequestFocus(this);
    }

    protected override void OnOpened(IPanelContext? context)
    {
        // Its window may still be hidden.
        if (IsActiveAndEnabled) ShowAsked();
    }

    protected override void OnLateFrame()
    {
        if (!ReturnMostRoom().Near(_zoomedFor)) ApplyZoom(_zoom);
        FocusManager.RegainFocus(this);
    }

    protected override void OnDisabled()
    {
        _zoomedFor = default;
        FocusManager.ReleaseFocus(this);
    }

    public void SelectNode(TechTreePanelNode? node)
    {
        if (!node.Exists() || !_nodes.Contains(node)) return;
        SelectedNode?.ShowChosen(false);
        _selectedNode = node;
        node.ShowChosen(true);
        _infoPanel.SetNode(node);
        ColorEdges();
    }

    /// <summary>Gives the scale.</summary>
    public float ApplyZoom(float zoom)
    {
        (_zoom, _zoomedFor) = (zoom.Clamp01(), ReturnMostRoom());
        var size = _scrollRectContentContainer.Size;
        var covering = (_zoomedFor - 2 * _contentPadding) / size;
        var scale = Numbers.Lerp(Math.Clamp(MathF.Max(covering.X, covering.Y), 0.01f, 1), 1, _zoom);
        _scrollRectContentContainer.LocalScale = new(scale);
        _scrollRect.Content!.Size = size * scale + 2 * _contentPadding;
        return scale;
    }

    /// <summary>What lies under the pointer stays there.</summary>
    public void OnScroll(PointerEvent e)
    {
        if (!_scrollRectContentContainer.ScreenToLocal(e.Position, out var before)) return;
        var scale = ApplyZoom(_zoom + e.Scroll.Y * _zoomSpeed);
        if (_scrollRectContentContainer.ScreenToLocal(e.Position, out var after))
            _scrollRect.Content!.AnchoredPosition += (after - before) * scale;
    }

    Vector2 ReturnMostRoom() => Vector2.Max(_zoomedFor, _scrollRect.Viewport.Size);

    [OnlyAlive] TechTreePanelNode? FindNode(TechTreeNode? node) => _nodes.Find(shown => shown.Node == node);

    // What a quest waits for, else the lessons' idea, else the cheapest that can be had, else one still out of reach; a town that
    // knows all sees its last.
    [OnlyAlive]
    TechTreePanelNode? FindNodeToBeginWith() =>
        FindNode(StoryManager.ReturnIdeas().FirstOrDefault(wanted => wanted.Idea.IsResearchable()).Idea)
            ?? _nodes.Where(shown => !shown.Node.IsUnlocked())
            .OrderByDescending(shown => shown.Node.FirstSelected)
            .ThenByDescending(shown => shown.Node.IsResearchable())
            .ThenBy(shown => shown.Node.Cost)
            .FirstOrDefault().OrNull() ?? _nodes.MaxBy(shown => shown.Node.Position.X);

    void MakeNodes(TechTree tree)
    {
        if (tree.Nodes.Count == 0) return;
        var extent = tree.Nodes.Select(node => _panelNodePrefab.ReturnArea(node)).Aggregate((all, area) => all.Include(area));
        _scrollRectContentContainer.Pin(Vector2.Zero, _contentPadding, extent.Size);
        foreach (var node in tree.Nodes)
        {
            var shown = _panelNodePrefab.Instantiate(_nodeParent);
            shown.Initialize(node, -extent.Min, this);
            shown.OnClick.Add(SelectNode);
            _nodes.Add(shown);
        }
        // Every node is refreshed by the same events, so one of them tells when the lines need it.
        _nodes[0].OnUpdated.Add(ColorEdges);
    }

    void MakeEdges()
    {
        foreach (var end in _nodes)
            foreach (var dependency in end.Node.Dependencies)
            {
                if (FindNode(dependency) is not { } start) continue;
                var edge = _panelEdgePrefab.Instantiate(_edgeParent);
                var (from, to) = (start.Node.Position, end.Node.Position);
                var isRowTaken = _nodes.Exists(
                    other => other.Node.Position is var at && at.Y == from.Y && at.X > from.X && at.X < to.X);
                edge.Initialize(start, end, bendsAtStart: isRowTaken);
                _edges.Add(edge);
            }
    }

    // What the chosen node still waits for stands out, and lies on top where lines share their way.
    void ColorEdges()
    {
        var wanted = SelectedNode?.Node.ReturnWay() ?? [];
        foreach (var edge in _edges) edge.ShowState(leadsToChosen: wanted.Contains(edge.EndNode.Node));
        foreach (var edge in _edges.OrderBy(edge => edge.State)) edge.Transform.SetAsLastSibling();
    }

    void ShowAsked()
    {
        if (_asked is not null) Show(FindNode(_asked));
        _asked = null;
    }

    void Show(TechTreePanelNode? node)
    {
        SelectNode(node);
        FinalUpdate.RegisterEndOfFrameOneShot(SnapToSelectedNode);
    }

    void SnapToSelectedNode()
    {
        if (SelectedNode is { } node) _scrollRectSelectionScroller.SnapTo(node.SceneObject);
    }
}
