using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What pollution does to a drifter. Every sick one has a copy of its own.</summary>
public class Disease : PersistentProperties, ITooltipProvider
{
    [Authored] TermRef _name;
    [Authored] IconProperties _icon = null!;

    /// <summary>Seconds in which it is slept off.</summary>
    [Authored] float _diseaseTime = 500;

    /// <summary>The mornings that it outlasts; with 0 it never passes by itself.</summary>
    [Authored] int _diseaseDays;

    [Authored] NotificationProperties? _notification;
    [Authored] DrifterLookProperties? _diseaseLookMale, _diseaseLookFemale;
    [Authored] TermRef _description, _effectDescription, _durationDescription;
    [Authored] ItemProperties? _medication;
    [Authored] Activity _medicationActivity = Activity.Sitting;
    [Authored] float _medicationDuration;

    public override Types Type => Types.DiseaseProperties;

    public new TermRef Name => _name;
    public IconProperties Icon => _icon;
    public TermRef Description => _description;
    public int DiseaseDays => _diseaseDays;

    /// <summary>None for a disease without a cure.</summary>
    public ItemProperties? Medication => _medication;

    public Activity MedicationActivity => _medicationActivity;
    public float MedicationDuration => _medicationDuration;

    public float CurrentTime { get; private set; }
    public int CurrentDay { get; private set; }

    /// <summary>How far it has run its course, by sleep or by days, whichever is further.</summary>
    public float NormalizedProgress =>
        MathF.Max(CurrentTime / _diseaseTime, _diseaseDays > 0 ? CurrentDay / (_diseaseDays + 1f) : 0);

    public Signal<Disease> OnFinishEvent { get; } = new();

    public Disease CreateInstance() => (Disease)GetInstance();

    public void StartDisease(Agent agent)
    {
        NotificationHandler.AddNotification(_notification, new AgentObjectOfInterest(agent));
        TakeHold(agent);
    }

    public void RestoreDisease(Agent agent, DiseasePersistentData data)
    {
        (CurrentTime, CurrentDay) = (data.CurrentTime, data.CurrentDay);
        TakeHold(agent);
    }

    public virtual void FinishDisease(Agent agent)
    {
        OnFinishEvent.Raise(this);
        if (TryReturnDiseaseLook(agent, out var look)) agent.UndoAlternativeLook(look);
    }

    public virtual void OnDayStarted(Agent agent)
    {
        CurrentDay++;
        if (_diseaseDays > 0 && CurrentDay > _diseaseDays) FinishDisease(agent);
    }

    /// <summary>True when that ended it.</summary>
    public bool Progress(Agent agent, float progress)
    {
        CurrentTime += progress;
        if (CurrentTime < _diseaseTime) return false;
        FinishDisease(agent);
        return true;
    }

    /// <summary>False only when the drifter wants a pod and gets none.</summary>
    public bool TryReserveMedPod(Agent agent) =>
        Medication is null || agent.Vitals.Pollution.HasProject() || MedPod.TryReserve(agent);

    public bool TryReturnDiseaseLook(Agent agent, [NotNullWhen(true)] out DrifterLookProperties? look) =>
        (look = agent.Descriptor.Gender == EGender.Male ? _diseaseLookMale : _diseaseLookFemale) is not null;

    public DiseasePersistentData ReturnPersistentData() => new(this);

    public virtual string GetEffectDescription() => _effectDescription.Text;

    public string GetTooltip(TooltipBuilder tooltipBuilder)
    {
        tooltipBuilder.Append(_description.Text);
        tooltipBuilder.AppendEffect(GetEffectDescription());
        tooltipBuilder.AppendParagraph($"{_durationDescription.Text} {_diseaseDays - CurrentDay}");
        return tooltipBuilder.ToString();
    }

    /// <summary>All that lasts while the drifter is ill, at the outbreak and again after loading.</summary>
    protected virtual void TakeHold(Agent agent)
    {
        if (TryReturnDiseaseLook(agent, out var look)) agent.ApplyAlternativeLook(look);
    }
}

[Serializable]
public sealed class DiseasePersistentData(Disease disease)
{
    public int DiseaseProperties = disease.GetIndex();
    public float CurrentTime = disease.CurrentTime;
    public int CurrentDay = disease.CurrentDay;
}
