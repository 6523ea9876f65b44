/*
 * Shows one decoration at a time and keeps the panel in step with it. Open binds the decoration
 * and fills in its definition; OnLateFrame then renews the name and the salvage button, and lays
 * out the child elements again when the build phase has changed. Release undoes the binding, both
 * before another decoration is shown and on closing. Initialize has to run first, since it
 * collects the elements that RefreshElements and Release switch.
 */
namespace WrackleGame;

public interface IDecorationPanelElement : IAlive
{
    DecorationPanelElementId Id { get; }

    void Activate(Decoration decoration);

    void Deactivate();
}

/// <summary>The selected decoration.</summary>
public sealed class DecorationPanel : PlaceablePanel, ITextVariables
{
    [Authored] BuildDecorationPanel _buildPanel = null!;

    List<IDecorationPanelElement> _elements = [];
    /// <summary>
    /// The phase the elements were last laid out for; OnLateFrame compares it with the handler's to
    /// see when a new layout is due.
    /// </summary>
    BuildPhase _buildPhase;

    public Decoration? Decoration { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        // Elements with None stay out of the list, so the panel neither activates nor deactivates
        // them.
        _elements = GetAllInChildren<IDecorationPanelElement>(includeInactive: true)
            .FindAll(element => element.Id != DecorationPanelElementId.None);
    }

    protected override void OnLateFrame()
    {
        if (!Decoration.Exists())
        {
            GameManager.UIManager.OrNull()?.ClosePanel(ID);
            return;
        }
        var handler = Decoration.ConstructionHandler;
        if (handler.BuildPhase != _buildPhase) RefreshElements(Decoration);
        ShowName(Decoration.Name);
        ShowSalvage(handler.CanBeDeconstructed(out var reason), reason, handler.BuildPhase, handler.CancelConstructionAfterHaul);
    }

    protected override void OnDisabled() => Close();

    /// <summary>
    /// A matching flag in UIElements is enough by itself, whatever canShowPanels says. Without one,
    /// the malfunction element follows the properties alone, while the three energy elements also
    /// need canShowPanels, which RefreshElements takes from IsStanding.
    /// </summary>
    public static bool ShouldShowElement(DecorationProperties properties, IDecorationPanelElement element, bool canShowPanels) =>
        (properties.UIElements & element.Id) != 0 || element.Id switch
        {
            DecorationPanelElementId.Malfunction => properties.ShowMalfunctionElements,
            DecorationPanelElementId.EnergyGridLink => canShowPanels && properties.ShowEnergyGridLinkElements,
            DecorationPanelElementId.EnergyStorage => canShowPanels && properties.ShowEnergyStorageElements,
            DecorationPanelElementId.EnergyGridInformation => canShowPanels && properties.ShowEnergyGridEfficiency,
            _ => false,
        };

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && context is Decoration;

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (context is not Decoration decoration || !base.Open(id, context)) return false;
        // Stops before ShowDefinition, which would scroll the pages back to the top under a player
        // who is reading them.
        if (decoration == Decoration) return true;
        Release();
        Decoration = decoration;
        var definition = decoration.Properties;
        ShowDefinition(definition, definition.HeaderSprite, decoration.GetDescription(), definition.TutorialPageID);
        RefreshElements(decoration);
        return true;
    }

    public override void Close()
    {
        if (Decoration is not { } shown) return;
        // Release sets Decoration to null before base.Close, so if closing disables the panel, the
        // second Close from OnDisabled stops at the check above. The local variable keeps the
        // decoration for the deselection.
        Release();
        if (shown.Exists()) Selector.Deselect(shown.GetAllInChildren<SelectionLink>());
        base.Close();
    }

    public override void PopUpNameChange()
    {
        // The callback holds on to this decoration, so the name goes to the one the dialog was
        // opened for, even if the panel has moved on to another.
        if (Decoration is { IsAlive: true } shown) AskForName(shown.Name, name => shown.Name = name);
    }

    public override void OnClickSalvageButton()
    {
        if (!Decoration.Exists()) return;
        var handler = Decoration.ConstructionHandler;
        // The order doesn't go through the grid, which takes it only for finished decorations.
        if (handler.BuildPhase.IsBeingSalvaged() || handler.CancelConstructionAfterHaul)
            Decoration.Parent.CancelDecorationRemoval(Decoration);
        else Decoration.Remove();
    }

    public string ReplaceVariables(string text) => Decoration.Exists() ? TextManager.ReplaceVariables(text, Decoration) : text;

    void Release()
    {
        foreach (var element in _elements) element.Deactivate();
        _buildPanel.Deactivate();
        Decoration = null;
    }

    void RefreshElements(Decoration decoration)
    {
        _buildPhase = decoration.ConstructionHandler.BuildPhase;
        foreach (var element in _elements)
        {
            if (ShouldShowElement(decoration.Properties, element, _buildPhase.IsStanding())) element.Activate(decoration);
            else element.Deactivate();
        }
        if (_buildPhase.IsStanding()) _buildPanel.Deactivate();
        else _buildPanel.Initialize(decoration, decoration.Properties.RequiredResources);
        // Comes last, because ShowPages looks for active children on the pages to decide whether
        // the description must fill in.
        ShowPages();
    }
}
