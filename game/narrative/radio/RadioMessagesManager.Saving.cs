namespace WrackleGame;

public sealed partial class RadioMessagesManager
{
    [Serializable]
    public sealed class PersistentData(RadioMessagesManager radio)
    {
        // A caller's quest is saved only once it has begun, so a call that is still being heard is made once more.
        readonly bool _isBeingHeard = radio.IsBeingHeard;
        readonly RadioMessageManagerState _state =
            radio.IsBeingHeard ? RadioMessageManagerState.ReceivingRadioSignals : radio.State;
        readonly RadioMessage.PersistentData[] _radioMessages =
            [.. radio._radioMessages.Select(message => new RadioMessage.PersistentData(message))];
        readonly RadioMessage.PersistentData? _activeRadioMessage = RadioMessage.GetPersistentData(radio._activeRadioMessage);
        readonly int _activeRadionMessageDayReceived = radio._activeRadioMessageDayReceived;
        readonly int _radioBuiltDay = radio.RadioBuiltDay;
        readonly int[] _joinedSenders = [.. radio._joinedSenders.Select(sender => sender.GetPersistentIndex())];

        /// <summary>After quests and drifters are back.</summary>
        public void RestoreReferences(RadioMessagesManager radio)
        {
            // These two first: whether a message is available depends on them.
            radio.RadioBuiltDay = _radioBuiltDay == 0 && !radio.HasRadioStation() ? -1 : _radioBuiltDay;
            foreach (var index in _joinedSenders)
                if (PersistenceManager.TryReturnPropertiesReference<AgentProfile>(index, out var sender))
                    radio._joinedSenders.Add(sender);

            // Restored buildings may have refreshed the list already.
            radio._radioMessages.Clear();
            foreach (var record in _radioMessages)
                if (record.TryRestore(out var message)) radio.RestoreRadioMessage(message);
            _activeRadioMessage?.TryRestore(out radio._activeRadioMessage);

            var isInTheFuture = _activeRadionMessageDayReceived > TimeManager.DayCount;
            if (isInTheFuture)
                Log.Error("A game was restored where the last radio message was received in the future. "
                    + $"Current day: {TimeManager.DayCount}, Received Day {_activeRadionMessageDayReceived}");
            radio._activeRadioMessageDayReceived = isInTheFuture ? 0 : _activeRadionMessageDayReceived;
            radio.RestoreState(_state);
            if (_isBeingHeard) FinalUpdate.RegisterPlayResumedOneShot(radio.HearAgain);
        }
    }

    bool IsBeingHeard => MessageUnderWay?.Quest?.QuestState == Quest.State.NotStarted;

    void HearAgain()
    {
        if (ReturnPendingRadioMessages().FirstOrDefault(call => call.Properties == _activeRadioMessage?.Properties) is { } call)
            RadioMessageEvent.DispatchReceived(call);
    }

    void RestoreRadioMessage(RadioMessage message)
    {
        var definition = message.Properties;
        if (definition.IsOutdated) Log.Info($"RadioMessage '{definition}' was persisted, but it it is not available.");
        else if (HasRadioMessage(definition)) Log.Error($"A Duplicate RadioMessage '{definition}' was persisted.");
        else _radioMessages.Add(message);
    }

    // The caller announced himself before the town was saved.
    void RestoreState(RadioMessageManagerState state)
    {
        SetState(state, sendEvent: false);
        GameEvent.Dispatch(GameEventType.RadioMessageManagerStateUpdated);
    }
}
