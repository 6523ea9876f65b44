/*
 * Ties a pontoon pole's two selection links, its tooltip and its saved cables together. Creation
 * hooks both links to the same handlers, which differ only in a condition: the main link always
 * responds, the top one only while the connector can't take another cable. Saving wraps the
 * connector's data in PersistentData, which comes back in two steps, Restore and then
 * RestoreReferences.
 */
namespace WrackleGame;

/// <summary>A pole on a pontoon: it has a panel of its own, and saves its cables.</summary>
public sealed class EnergyPoleDecorationBehaviour : SceneBehaviour, IDecorationBehaviour, ITooltipProvider
{
    [Authored] Decoration _decoration = null!;
    [Authored] EnergyGridConnector _connector = null!;
    [Authored] SelectionLink _selectionLink = null!;
    [Authored] SelectionLink _quickConnectSelectionLink = null!;

    public Decoration Deco => _decoration;

    protected override void OnCreated()
    {
        base.OnCreated();
        Listen(_selectionLink, () => true);
        // While there is a free slot, the top of the pole starts a cable instead.
        Listen(_quickConnectSelectionLink, () => !_connector.CanConnect());
    }

    public void Initialize() { }

    public IDecoBehaviourPersistentData GetPersistentData() => new PersistentData(this);

    public string GetTooltip(TooltipBuilder tooltipBuilder) => _decoration.StatusHolder.Describe(_decoration.Name);

    /// <summary>
    /// The condition is asked anew at each event, not once here, so the top link changes its role
    /// as slots fill or free up.
    /// </summary>
    void Listen(SelectionLink link, Func<bool> selectsPole)
    {
        link.OnShowTooltip.Add(() => { if (selectsPole()) TooltipPanel.ShowTooltip(this, delayed: true); });
        link.OnSelected.Add(playSound => { if (selectsPole()) OnSelected(playSound); });
        link.OnDeselected.Add(() => { if (selectsPole()) _decoration.Deselect(); });
    }

    void OnSelected(bool playSelectionSound)
    {
        if (playSelectionSound) AudioManager.PlayOneShot(_decoration.Properties.TonalEventReference_Select, Transform);
        _decoration.Select();
    }

    [Serializable]
    public sealed class PersistentData(EnergyPoleDecorationBehaviour pole) : IDecoBehaviourPersistentData
    {
        /// <summary>
        /// The pole is used only in this initializer, so the saved data keeps no field for it.
        /// </summary>
        readonly EnergyGridConnectorPersistentData _gridConnectorData = new(pole._connector);

        public void Restore(IDecorationBehaviour behaviour, DecorationProperties decorationProperties)
        {
            _gridConnectorData.Restore();
            // Ties the data to the new pole's connector, or to none when the behaviour is of
            // another class.
            _gridConnectorData.Instance = behaviour is EnergyPoleDecorationBehaviour restored ? restored._connector : null;
        }

        public void RestoreReferences() => _gridConnectorData.RestoreReferences();
    }
}
