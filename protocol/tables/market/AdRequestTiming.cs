namespace Proto;

/// <summary>When the next film of a place is asked for, so that it is there in time.</summary>
public enum AdRequestTiming { NOT_REQUEST, INIT, SHOP, ENTER_LEVEL, TASK, UPGRADE }
