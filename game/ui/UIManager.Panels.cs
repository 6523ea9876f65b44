using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Opens and closes panels by their number, whatever window hosts them.</summary>
public sealed partial class UIManager
{
    readonly List<PanelContainer> _panels = [];

    /// <summary>The windows that are open, in the order in which they opened.</summary>
    public List<PanelContainer> OpenPanels { get; } = [];

    public IEnumerable<Panel> AllPanels =>
        _panels.Where(container => container.Exists()).SelectMany(container => container.Panels);

    // The last window in the tree lies on top and is asked first.
    void PopulatePanels()
    {
        _panels.Clear();
        Populate(Transform, deeper: true);
        _uiLayers.Clear();
        _uiLayers.AddRange(GetAllInChildren<UIElementsLayer>());
        foreach (var layer in _uiLayers)
            _panels.AddRange(layer.GetAllInChildren<PanelContainer>(includeInactive: true).Except(_panels));
    }

    void Populate(Transform parent, bool deeper)
    {
        for (var i = parent.ChildCount - 1; i >= 0; i--)
        {
            var child = parent.GetChild(i);
            if (child.SceneObject.TryGet<PanelContainer>(out var container))
            {
                container.Initialize();
                _panels.Add(container);
            }
            else if (deeper) Populate(child, deeper: false);
        }
    }

    public bool DisplayPanel(IPanelContext context) => DisplayPanel(context.PanelID, context);

    public bool DisplayPanel(PanelID panelID, IPanelContext? context = null)
    {
        if (_panels.Find(container => container.Exists() && container.Open(panelID, context)) is not { } opened)
        {
            // A panel that is there and declines for the moment is part of ordinary play.
            var message = $"Unable to open UI Panel with ID '{panelID}'";
            if (CanDisplayPanel(panelID, context)) Log.Info(message);
            else Log.Warning(message);
            return false;
        }
        if (opened.Exclusivity == PanelContainerExclusivity.Exclusive)
        {
            // What wants an answer still wants it afterwards.
            foreach (var other in OpenPanels.ToArray())
                if (other != opened && other.CloseOnCancel) other.Close();
        }
        else if (opened.Exclusivity == PanelContainerExclusivity.ExcludePanels)
            foreach (var excluded in opened.ExcludedPanels) ClosePanel(excluded);
        // Not a talk or a notice, which come by themselves.
        else if (opened.CloseOnCancel) PutWindowsAway();
        return true;
    }

    /// <summary>Closes the windows that lie over the town and whatever opens beside it. One that wants an answer stays.</summary>
    public void PutWindowsAway()
    {
        foreach (var container in OpenPanels.Where(static open => open.Front == Front.Window).ToArray()) container.Cancel();
    }

    public bool CanDisplayPanel(PanelID panelID, IPanelContext? context = null) =>
        _panels.Exists(container => container.Exists() && container.CanOpen(panelID, context));

    /// <summary>Closes a panel: the one that opened last, if several windows show it.</summary>
    public bool ClosePanel(PanelID panelID)
    {
        if (panelID == PanelID.DialoguePanel)
            Log.Error("Dialogue Panel is being closed, only the dialogue panel should only close itself", this);
        // One in a hidden layer isn't among the open ones, but would come back with its layer.
        var open = OpenPanels.FindLast(container => container.ID == panelID).OrNull()
            ?? _panels.Find(container => container.Exists() && container.OpenPanel.OrNull()?.ID == panelID);
        if (!open.Exists()) return false;
        open.Close();
        return true;
    }

    /// <summary>Closes all panels but a talk, a notice and the architect's bar, which end by themselves.</summary>
    public void CloseAllPanels()
    {
        foreach (var container in Enumerable.Reverse(OpenPanels).ToArray())
            if (!container.IsNotice) container.Close();
    }

    /// <summary>Closes every window that closes on "cancel", the last first.</summary>
    public void CancelAllPanels()
    {
        foreach (var container in Enumerable.Reverse(OpenPanels).ToArray()) container.Cancel();
    }

    public bool IsPanelOpen(PanelID panelID) => OpenPanels.Exists(container => container.ID == panelID);

    public bool TryGetPanel(PanelID panelID, [NotNullWhen(true)] out Panel? panel)
    {
        foreach (var container in _panels)
            if (container.Exists() && container.TryGetPanel(panelID, out panel)) return true;
        panel = null;
        return false;
    }

    /// <summary>Closes whatever panel stands at the right.</summary>
    public void CloseDock() =>
        _panels.Find(static container => container.Exists() && container.TryGetPanel(PanelID.BuildablePanel, out _)).OrNull()
            ?.Close();

    public void CloseDrifterPanel()
    {
        ClosePanel(PanelID.AgentPanel);
        ClosePanel(PanelID.AnimalPanel);
    }

    internal void AddOpenPanel(PanelContainer container)
    {
        if (OpenPanels.Contains(container)) return;
        OpenPanels.Add(container);
        UpdateFlags();
    }

    internal void RemoveOpenPanel(PanelContainer container) => _updateFlags |= OpenPanels.Remove(container);
}
