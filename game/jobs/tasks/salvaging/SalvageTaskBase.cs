using System.Collections;

namespace WrackleGame;

/// <summary>The tasks that take a project's salvage target apart, item by item.</summary>
public abstract class SalvageTaskBase : ItemHandlingTask
{
    [Authored] public DrifterAttributes.AttributeType Attribute;

    ISalvageTarget? _salvageTarget;

    public override void Initialize(ProjectAssignment assignment)
    {
        base.Initialize(assignment);
        _salvageTarget = _project.SalvageTarget;
        if (_salvageTarget is null)
            Log.Error($"'{_agent.Name}' initialized the salvage task for project '{_project.Properties.Name}', but the project " +
                "its SalvageTarget == NULL.", _agent);
    }

    protected void FillItemsToSalvage() => _salvageTarget?.PopulateItemsToHaul(_assignment);

    /// <summary>The player may switch the item's kind off while the drifter is on its way.</summary>
    protected IEnumerator SalvageItem(ItemToHaul itemToSalvage)
    {
        var item = itemToSalvage.Item;
        if (itemToSalvage.TryDropLostItem()) yield break;
        yield return MoveAgentCoroutine(itemToSalvage.MoveToTarget, _ => IsSalvageableItem(item));
        if (IsSalvageableItem(item) && !_agent.ReturnNavigator().HasArrived) _salvageTarget!.ReportBarred(item);
        if (IsSalvageableItem(item) && item.Owner.Exists()) yield return LineUpAt(item.Owner.Transform);
        if (!IsSalvageableItem(item))
        {
            UpdateItemsToSalvage();
            yield break;
        }
        AwardAdditionalSalvageExperience(item);
        yield return itemToSalvage.IncrementStateCoroutine(AnimationEventType, Attribute);
        if (itemToSalvage.State == ItemToHaul.HaulState.Pickup) yield return null;
        else OnItemSalvaged(item);
    }

    protected virtual void OnItemSalvaged(Item salvagedItem) { }

    /// <summary>Gives up what is no longer wanted, and takes on others in its place.</summary>
    protected void UpdateItemsToSalvage()
    {
        var unwanted = _assignment.ItemsToHaul
            .Where(load => load.State == ItemToHaul.HaulState.Pickup && !IsSalvageableItem(load.Item))
            .ToList();
        foreach (var load in unwanted) _assignment.RemoveItemToHaul(load);
        if (unwanted.Count > 0) FillItemsToSalvage();
    }

    bool IsSalvageableItem(Item item) => _salvageTarget?.ReturnIsSalvageableItem(item) ?? false;

    void AwardAdditionalSalvageExperience(Item item)
    {
        if (_salvageTarget?.ReturnSalvageItemExperience(item) is > 0 and var experience)
            GameManager.ExpertiseManager?.IncreaseExperience(_agent, experience, true);
    }
}
