namespace Varnhold.Skerrywar.Protocol;

/// <summary>What is not there from the beginning. The number is the row of FunctionLockInfo that says when it comes.</summary>
public enum GameFunction { Harvest = 1, LettersAndDays = 2, TasksAndTrail = 3, Market = 4 }
